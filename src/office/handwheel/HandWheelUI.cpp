/*
 * Runs a wheel of slots that is steered by pointer movement. While it is open, EachFrame adds the
 * movement to a pointer kept within a circle, turns its direction into an angle and picks the slot
 * there. Near the middle Leave drops the pick and hides the arrow and name; Open does so too, to
 * start afresh.
 */
#include "office/handwheel/HandWheelUI.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/object/object.h"
#include "engine/sound/Sound.h"
#include "engine/time/Smooth.h"
#include "engine/ui/PanelMotion.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(HandWheelSlotTemplate)
REGISTER_COMPONENT(HandWheelUI)

void HandWheelSlotTemplate::SetPicked(bool picked) {
    isActive = picked;
    highlight->SetActive(picked);
}

void HandWheelSlotTemplate::EachFrame() {
    icon->SetLocalScale(glm::mix(icon->LocalScale(), Vec3(isActive ? 1.2f : 1.0f), Share(10)));
}

void HandWheelUI::Open() {
    Leave();
    pointer = Vec2(0);
    panelActive = true;
    panel->Need<PanelMotion>().Open();
}

void HandWheelUI::Close() {
    panelActive = false;
    panel->Need<PanelMotion>().Close();
}

void HandWheelUI::Leave() {
    if (lastHoverTemplate) lastHoverTemplate->SetPicked(false);
    lastHoverTemplate = nullptr;
    wheelArrowTransform->Object().SetActive(false);
    wheelItemNameText->SetText(nothing);
}

void HandWheelUI::EachFrame() {
    constexpr float reach = 90, still = 25;  // pixels
    if (!panelActive || templates.empty()) return;
    pointer += Input::PointerMovement();
    const float way = glm::length(pointer);
    // Pulled back to the rim, 120 pixels becoming 90, so that turning round takes effect without
    // first undoing a long movement.
    if (way > reach) pointer *= reach / way;
    if (way < still) return Leave();
    const float angle = CalculateMouseAngle();
    WheelSlotMouseEnter(SlotAt(angle));
    const Quat goal = AngleAxis(angle, Vec3(0, 0, 1));
    // An arrow that was hidden jumps to its angle instead of sweeping over from where it last
    // pointed.
    const bool appears = !wheelArrowTransform->Object().IsActive();
    wheelArrowTransform->Object().SetActive(true);
    wheelArrowTransform->SetLocalRotation(appears ? goal
                                                  : glm::slerp(wheelArrowTransform->LocalRotation(), goal, Share(10)));
}

float HandWheelUI::CalculateMouseAngle() const {
    // Positive y gives 0 and negative x gives 90. The sum can fall to -90, so negatives are lifted
    // by 360.
    const float angle = glm::degrees(std::atan2(-pointer.y, -pointer.x)) + 90;
    return angle < 0 ? angle + 360 : angle;
}

int HandWheelUI::SlotAt(float angle) const {
    const int count = static_cast<int>(templates.size());
    // Slots are centred on their angles. With eight of 45 degrees, 350 / 45 rounds to 8, and the
    // remainder brings it back to slot 0. The count isn't zero, as EachFrame leaves early without
    // slots.
    return static_cast<int>(std::nearbyint(angle / (360 / static_cast<float>(count)))) % count;
}

void HandWheelUI::WheelSlotMouseEnter(int wheelIndex) {
    HandWheelSlotTemplate* slot = templates.at(wheelIndex);
    // Called each frame, so this keeps the sound to changes of slot.
    if (lastHoverTemplate == slot) return;
    if (lastHoverTemplate) lastHoverTemplate->SetPicked(false);
    lastHoverTemplate = slot;
    slot->SetPicked(true);
    wheelItemNameText->SetText(slot->itemName);
    Sound::Play(hoverSound);
}

}  // namespace office
