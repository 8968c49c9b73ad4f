#include "office/cleaning/HiHand.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "office/handwheel/HandWheelUI_Input.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(HiHand)

Routine HiHand::Wave() {
    grip->SetLocalRotation(straight);
    co_await Seconds{0.3f};  // it comes up
    for (const float tilt : {-22.0f, 22.0f, -22.0f, 22.0f, -22.0f, 0.0f})
        co_await Tween::TurnLocal(*grip, straight * AngleAxis(tilt, forward), 0.24f).SetEase(Ease::InOutSine);
    if (auto* wheel = HandWheelUI_Input::Instance()) wheel->CloseAll();
}

}  // namespace office
