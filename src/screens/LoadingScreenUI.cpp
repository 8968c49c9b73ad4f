#include "screens/LoadingScreenUI.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"

namespace screens {

REGISTER_COMPONENT(LoadingScreenUI)

void LoadingScreenUI::WhenEnabled() { begun = false; }

void LoadingScreenUI::EachFrame() {
    const auto* director = core::LevelManager::Instance();
    if (!director) return;
    // A shop that was never seen as it is now needs a moment more, for its light.
    constexpr float forLoading = 0.6f;  // of the bar
    const float light = engine::Renderer::LastFrame().light;
    begun = begun || director->IsLoading() || light < 1;
    float share = 0;
    if (director->IsLoading()) share = forLoading * director->LoadingProgress;
    else if (begun) share = engine::Lerp(forLoading, 1, light);
    const engine::Vec2 size = bar->Size();
    bar->GetTransform().Child(0)->Need<engine::Element>().SetWidth(std::max(size.y, size.x * share));
    if (tip->GetText() != director->loadingRandomText) tip->SetText(director->loadingRandomText);
}

}  // namespace screens
