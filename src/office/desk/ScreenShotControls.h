#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Image.h"

namespace office {

/// The camera of the hand tablet. It looks where the player looks; what it sees is on `View`, and what it takes is kept
/// with the game's screenshots.
class ScreenShotControls : public engine::Component {
public:
    static constexpr int width = 720, height = 420;

    /// Starts looking, or stops.
    void Show(bool on);
    const std::shared_ptr<engine::Image>& View() const { return view; }
    void Zoom(float notches);
    void TakeScreenShot();
    void SwitchFlash();

    /// Those taken in this game and the last ones from before, the newest first.
    const std::vector<std::shared_ptr<engine::Image>>& Photos();

protected:
    void LateFrame() override;

private:
    engine::Ref<engine::Camera> photoCamera;  // its object is switched off
    engine::Ref<engine::SceneObject> flashLight;
    float cameraZoomSpeed = 6;  // degrees a notch

    std::shared_ptr<engine::Image> view;
    std::vector<std::shared_ptr<engine::Image>> photos;
    bool hasLoaded = false;  // those from before

    BOOST_DESCRIBE_CLASS(ScreenShotControls, (engine::Component), (), (), (photoCamera, flashLight, cameraZoomSpeed))
};

}  // namespace office
