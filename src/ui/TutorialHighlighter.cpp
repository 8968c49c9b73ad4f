#include "ui/TutorialHighlighter.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/ui/Control.h"
#include "engine/ui/Interface.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(TutorialHighlighter)

namespace {
/// On the screen that is open, if it is for the pointer, and neither covered nor scrolled away.
bool IsInSight(const Element& element, const Control* control) {
    const SceneObject* top = Interface::ObjectAt(element.ScreenCenter());
    if (control) return core::OpenScreens::Any() && top && top->GetTransform().IsChildOf(element.GetTransform());
    return !top || !top->GetComponent<Element>() || element.GetTransform().IsChildOf(top->GetTransform());
}
}  // namespace

const TutorialHighlighter* TutorialHighlighter::Find(ui::HightLighterType type) {
    for (const TutorialHighlighter* one : known) {
        if (one->hightLighterType != type) continue;
        const Control* control = one->GetComponent<Control>();
        if ((!control || control->IsInteractable()) && IsInSight(*one->GetComponent<Element>(), control)) return one;
    }
    return nullptr;
}

}  // namespace ui
