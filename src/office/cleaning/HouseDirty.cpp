#include "office/cleaning/HouseDirty.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(HouseDirty)

int HouseDirty::CalculateDirty() const {
    const auto stains = std::ranges::count_if(stainCollides, [](const auto& one) { return one && !one->IsClean(); });
    const int bugs = bugParent ? bugParent->BugsLeft() : 0;
    return std::min(static_cast<int>(stains) * addValueStain + trashs->Left() * addValueTrash + bugs * addValueBug,
                    maxDirtyValue);
}

void HouseDirty::EachFrame() {
    const int dirt = CalculateDirty();
    if (dirt == shown) return;
    if (dirt == 0) Sound::PlayAt("ui/tutorial_step", GetTransform().Position());
    shown = dirt;
    Tween::Fill(*dirtyFloatImage, static_cast<float>(dirt) / static_cast<float>(maxDirtyValue), 0.4f);
    dirtyValueText->SetText(dirt == 0 ? Phrase::Entry("OfficeCleaning/spotless")
                                      : Phrase::Entry("OfficeCleaning/dirt", {{"dirt", std::to_string(dirt)}}));
}

}  // namespace office
