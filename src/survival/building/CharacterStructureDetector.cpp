#include "survival/building/CharacterStructureDetector.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemDropHandler.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(CharacterStructureDetector)

BuildablePreview* CharacterStructureDetector::StructureInView() const {
    return m_StructureInView && m_StructureInView->IsOpen() ? m_StructureInView.Get() : nullptr;
}

void CharacterStructureDetector::LateFrame() {
    if (IsInitialized()) m_StructureInView = Detect();
}

/// Of several, the one that the character faces most.
BuildablePreview* CharacterStructureDetector::Detect() const {
    BuildablePreview* best = nullptr;
    float smallest = m_MaxDetectionAngle;
    for (const auto& preview : BuildablePreview::AllPreviewsInScene()) {
        const Vec3 way = preview->PreviewCenter() - GetTransform().Position();
        const auto parts = preview->Parts();
        const float angle = AngleBetween(way, GetTransform().Forward());
        if (glm::length(way) >= m_MaxDetectionDistance || angle >= smallest ||
            std::any_of(parts.begin(), parts.end(),
                        [](const auto& part) { return part->playerCannotBuild_AccessByScript; }))
            continue;
        best = preview;
        smallest = angle;
    }
    return best;
}

void CharacterStructureDetector::CancelStructureInView() {
    BuildablePreview* structure = StructureInView();
    if (!structure) return;
    const auto parts = structure->Parts();
    if (std::any_of(parts.begin(), parts.end(), [](const auto& part) { return part->disableCancelButton; })) return;
    auto* pockets = GetModule<ItemDropHandler>();
    Sound::PlayAt("craft/pack", structure->PreviewCenter());
    for (const BuildRequirement& used : structure->CancelPreview()) {
        const auto* material = BuildMaterialsDatabase::GetBuildingMaterialById(used.m_BuildMaterialId);
        for (int left = material && pockets ? used.m_CurrentAmount : 0; left > 0;) {
            const auto item = std::make_shared<Item>(ItemDatabase::GetItemById(material->m_Item), left);
            left -= item->CurrentStackSize();
            pockets->AddOrDrop(item);
        }
    }
}

}  // namespace survival
