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
    Element& box = *Instance()->box;
    Instance()->text->SetText(message);
    box.Object().SetActive(true);
    const Canvas& canvas = *box.GetCanvas();
    Vec2 place(0);
    canvas.FromScreen(under ? under->ScreenCenter() : Input::PointerPosition(), place);
    if (Interface::RightToLeft()) place.x = canvas.Size().x - place.x;  // as the box's own place is counted
    place += under ? under->Size() * Vec2(-0.5f, 0.5f) + Vec2(0, Instance()->offset.y) : Instance()->offset;
    box.SetPosition(glm::clamp(place, Vec2(0), glm::max(canvas.Size() - box.Size(), Vec2(0))));
}

void InfoPopupController::HideInfo() {
    if (Instance()) Instance()->box->Object().SetActive(false);
}

}  // namespace ui
