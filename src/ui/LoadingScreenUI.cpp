/*
 * Copies the level manager's progress and tip to the screen in every frame.
 */
#include "ui/LoadingScreenUI.h"

#include "core/LevelManager.h"
#include "engine/data/describe.h"

namespace ui {

REGISTER_COMPONENT(LoadingScreenUI)

void LoadingScreenUI::EachFrame() {
    const auto* director = core::LevelManager::Instance();
    if (!director) return;
    const engine::Vec2 size = bar->Size();
    // Never narrower than the bar is high: at 400 by 20, progress 0.01 gives 20, not 4.
    bar->GetTransform().Child(0)->GetComponent<engine::Element>()->SetWidth(
        std::max(size.y, size.x * director->LoadingProgress));
    if (tip->GetText() != director->loadingRandomText) tip->SetText(director->loadingRandomText);
}

}  // namespace ui
