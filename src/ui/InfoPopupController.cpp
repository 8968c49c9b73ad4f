#include "ui/InfoPopupController.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(InfoPopupController)

void InfoPopupController::ShowInfo(const std::string& message, const Element* under) {
    if (!Instance()) return;
    Instance()->text->SetText(message);
    Instance()->box->Object().SetActive(true);
    const Canvas& canvas = *Instance()->box->GetCanvas();
    Vec2& place = Instance()->place;
    canvas.FromScreen(under ? under->ScreenCenter() : Input::PointerPosition(), place);
    if (Interface::RightToLeft()) place.x = canvas.Size().x - place.x;  // as the box's own place is counted
    constexpr float pointerHeight = 32;
    Instance()->height = under ? under->Size().y : pointerHeight;
    place += under ? under->Size() * Vec2(-0.5f, 0.5f) + Vec2(0, Instance()->offset.y) : Instance()->offset;
    Instance()->KeepOnScreen();
}

/// How large the box is for its text shows with the next frame.
void InfoPopupController::EachFrame() {
    if (box->Object().IsActive()) KeepOnScreen();
}

void InfoPopupController::KeepOnScreen() {
    const Vec2 room = glm::max(box->GetCanvas()->Size() - box->Size(), Vec2(0));
    Vec2 shown = place;
    if (place.y > room.y) shown.y -= 2 * offset.y + height + box->Size().y;
    box->SetPosition(glm::clamp(shown, Vec2(0), room));
}

void InfoPopupController::HideInfo() {
    if (Instance()) Instance()->box->Object().SetActive(false);
}

}  // namespace ui
