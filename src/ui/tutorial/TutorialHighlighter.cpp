/*
 * Searches the world for the first highlighter of a kind that is active and enabled. If its object
 * also has a Control, that must be interactable; one without a Control passes as it is.
 */
#include "ui/tutorial/TutorialHighlighter.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/ui/Control.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(TutorialHighlighter)

Element* TutorialHighlighter::Find(HightLighterType type) {
    for (const TutorialHighlighter* one : World::Get().FindAll<TutorialHighlighter>()) {
        if (one->hightLighterType != type || !one->IsActiveAndEnabled()) continue;
        const Control* control = one->GetComponent<Control>();
        if (!control || control->IsInteractable()) return one->GetComponent<Element>();
    }
    return nullptr;
}

}  // namespace ui
