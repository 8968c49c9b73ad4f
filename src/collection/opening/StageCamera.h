#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Model.h"

namespace collection {

/// The eye of a stage far from the world. While it looks the world isn't drawn: its last picture hangs behind
/// everything, soft and dim, which leaves all of the frame's time to the stage.
class StageCamera : public engine::Component {
public:
    static inline engine::Event<bool> onLook;  // on and off: nothing of the world's screens fits over a stage

    engine::Ref<engine::Camera> worldCamera;  // while it rests

    /// Takes the world's picture. Done a frame before Show, neither frame has to wait long.
    void Prepare();
    void Show();
    void Hide();

private:
    bool isPrepared = false;
    engine::Ref<engine::Model> backdrop;

    BOOST_DESCRIBE_CLASS(StageCamera, (engine::Component), (), (), (backdrop))
};

}  // namespace collection
