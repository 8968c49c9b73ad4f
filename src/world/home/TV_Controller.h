#pragma once

#include "engine/object/Layers.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"

namespace engine {
class Material;
class Model;
class Template;
}  // namespace engine

namespace world {

class Dvd_Controller;

/// A television to sit down at. Its films come off their shelf into a row before the screen; the player clicks one and
/// watches it, and then everything goes back to its place. Escape and the exit control leave at any time.
class TV_Controller : public player::Interactable {
public:
    /// Films are being chosen, or one plays.
    bool TvOpened() const { return m_TvOpened; }

    void OnInteract(player::ICharacter& character) override;
    void SelectedDVD(const engine::Template& film);
    void VideoEnd();
    void Exit();

protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    engine::Routine SitDown();
    void Dvds_MoveDvdSelectPosition();
    void Dvds_MoveDefaultPosition();
    void StopFilm();

    engine::Ref<engine::SceneObject> tvWatchCamera;  // switched on while the player sits here
    engine::Ref<engine::SceneObject> videoCanvas;    // the picture on the screen; the film is put on it
    engine::Ref<engine::SceneObject> canvasExit;
    engine::Ref<engine::Transform> dvdListParent;       // the films are its children
    engine::Ref<engine::Transform> dvdPositionsParent;  // a place in the row for each of them
    engine::Ref<engine::Model> meshRenderer;
    engine::Ref<engine::Material> glowingScreen;  // worn while the set is on
    engine::LayerMask dvdLayer;

    std::vector<engine::Ref<Dvd_Controller>> Dvd_List;
    std::vector<engine::Ref<engine::Transform>> Dvd_Positions;
    engine::Ref<Dvd_Controller> lastHitDVD;
    engine::Ref<engine::SceneObject> film;  // that plays
    engine::RoutineRef sittingDown;
    bool m_TvOpened = false;

    BOOST_DESCRIBE_CLASS(TV_Controller, (player::Interactable), (VideoEnd, Exit), (),
                         (tvWatchCamera, videoCanvas, canvasExit, dvdListParent, dvdPositionsParent, meshRenderer,
                          glowingScreen, dvdLayer))
};

}  // namespace world
