#include "office/cleaning/HouseDirty.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(HouseDirty)

int HouseDirty::CalculateDirty() const {
    const auto stains = std::ranges::count_if(stainCollides, [](const auto& one) { return one && !one->IsClean(); });
    const int bugs = bugParent ? bugParent->BugsLeft() : 0;
    return std::min(static_cast<int>(stains) * addValueStain + static_cast<int>(trashs->Left().size()) * addValueTrash +
                        bugs * addValueBug,
                    maxDirtyValue);
}

StainCollide* HouseDirty::AnyStain() const {
    const auto dirty = std::ranges::find_if(stainCollides, [](const auto& one) { return one && !one->IsClean(); });
    return dirty == stainCollides.end() ? nullptr : dirty->Get();
}

std::vector<TrashType> HouseDirty::Rubbish() const {
    std::vector<TrashType> kinds;
    for (const auto& piece : trashs->Left()) kinds.push_back(piece->Type());
    return kinds;
}

core::ISaveableComponent::SaveList HouseDirty::SaveMembers() {
    std::vector<bool> stains;
    for (const auto& stain : stainCollides) stains.push_back(stain && !stain->IsClean());
    return {stains, Nest() != nullptr, Rubbish()};
}

void HouseDirty::LoadMembers(const SaveList& members) {
    std::vector<bool> stains(stainCollides.size(), true);
    bool hasNest = true;
    std::vector<TrashType> rubbish = Rubbish();
    members.Read(stains, hasNest, rubbish);
    for (std::size_t i = 0; i < stainCollides.size(); ++i)
        if (stainCollides[i] && i < stains.size() && !stains[i]) Destroy(&stainCollides[i]->Object());
    if (bugParent && !hasNest) Destroy(&bugParent->Object());
    trashs->PutOut(rubbish);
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
