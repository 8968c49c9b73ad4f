#pragma once

#include "engine/object/Component.h"

namespace engine {
class Template;
}
namespace player {
class OutlinableFerrow;
}

namespace world {

class TV_Controller;

/// A film on the shelf of a television, in its case. While films are chosen, the one under the pointer leans forward.
class Dvd_Controller : public engine::Component {
public:
    bool WatchingThisDVD() const { return m_WatchingThisDVD; }

    void RayEnter();
    void RayExit();
    void SelectDVD();
    void Reset();

    // For the television that it belongs to. Moving takes 0.3 s after the delay in seconds.
    void ComeToSelection(engine::Transform& place, float delay);
    void LeaveSelection(float delay);  // the one that is watched goes out of sight, others back to the shelf
    void ReturnAtOnce();

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Fly(engine::Transform& parent, engine::Vec3 position, engine::Quat rotation, float delay);

    /// A template whose ClipPlayer has a clip "Film"; it is copied onto the television's picture.
    engine::Ref<engine::Template> videoClip;
    engine::Ref<player::OutlinableFerrow> outlinable;

    engine::Ref<TV_Controller> tvController;
    engine::Vec3 startPosition{0};  // in the world, as is the rotation
    engine::Quat startRotation = engine::noTurn;
    bool hoverActive = false, m_WatchingThisDVD = false, dvdSelectionActive = false;

    BOOST_DESCRIBE_CLASS(Dvd_Controller, (engine::Component), (), (), (videoClip, outlinable))
};

}  // namespace world
