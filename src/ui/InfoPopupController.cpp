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
    Instance()->text->SetText(message);
    Instance()->box->Object().SetActive(true);
    Instance()->pointer = Input::PointerPosition();
    Instance()->Place();
}

/// How large the box is for its text shows with the next frame.
void InfoPopupController::EachFrame() {
    if (box->Object().IsActive()) Place();
}

void InfoPopupController::Place() {
    const Canvas& canvas = *box->GetCanvas();
    Vec2 place(0);
    canvas.FromScreen(pointer, place);
    if (Interface::RightToLeft()) place.x = canvas.Size().x - place.x;  // as the box's own place is counted
    box->SetPosition(glm::clamp(place + offset, Vec2(0), glm::max(canvas.Size() - box->Size(), Vec2(0))));
}

void InfoPopupController::HideInfo() {
    if (Instance()) Instance()->box->Object().SetActive(false);
}

}  // namespace ui
