#pragma once

#include "engine/object/Layers.h"
#include "engine/time/Routine.h"
#include "player/Seat.h"

namespace engine {
class Material;
class Model;
class Template;
}  // namespace engine

namespace world {

class Dvd_Controller;

/// A television to sit down at. Its films come off their shelf into a row before the screen; the player clicks one and
/// watches it, and then everything goes back to its place. Escape and the exit control leave at any time.
class TV_Controller : public player::Seat {
public:
    /// Films are being chosen, or one plays.
    bool TvOpened() const { return m_TvOpened; }

    void SelectedDVD(const engine::Template& film);
    void VideoEnd();

protected:
    void WhenStarted() override;
    void EachFrame() override;
    void OnSeated() override;
    void OnLeft() override;
    core::ScreenWishes Wishes() const override { return {.freeze = true, .hud = core::Hud::None}; }

private:
    engine::Routine ShowFilms();
    void Dvds_MoveDvdSelectPosition();
    void Dvds_MoveDefaultPosition();
    void StopFilm();

    engine::Ref<engine::SceneObject> videoCanvas;  // the picture on the screen; the film is put on it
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

    BOOST_DESCRIBE_CLASS(TV_Controller, (player::Seat), (VideoEnd), (),
                         (videoCanvas, canvasExit, dvdListParent, dvdPositionsParent, meshRenderer, glowingScreen,
                          dvdLayer))
};

}  // namespace world
