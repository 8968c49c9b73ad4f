#include "ui/InfoPopupController.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(InfoPopupController)

void InfoPopupController::ShowInfo(const std::string& message) {
    if (!Instance()) return;
    Element& box = *Instance()->box;
    Instance()->text->SetText(message);
    box.Object().SetActive(true);
    const Canvas& canvas = *box.GetCanvas();
    Vec2 pointer(0);
    canvas.FromScreen(Input::PointerPosition(), pointer);
    if (Interface::RightToLeft()) pointer.x = canvas.Size().x - pointer.x;  // as the box's own place is counted
    box.SetPosition(glm::clamp(pointer + Instance()->offset, Vec2(0), glm::max(canvas.Size() - box.Size(), Vec2(0))));
}

void InfoPopupController::HideInfo() {
    if (Instance()) Instance()->box->Object().SetActive(false);
}

}  // namespace ui
