#include "survival/building/BuildablePreview.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

#include <algorithm>

namespace survival {

using namespace engine;
using enum BuildableActivationState;

REGISTER_COMPONENT(FreeBuildablePreview)
REGISTER_COMPONENT(StructurePreview)

namespace {

std::vector<BuildablePreview*> previews;

/// Adds up what is needed of the same material.
void Merge(std::vector<BuildRequirement>& all, const std::vector<BuildRequirement>& more) {
    for (const BuildRequirement& one : more) {
        const auto same = std::find_if(all.begin(), all.end(), [&](const BuildRequirement& known) {
            return known.m_BuildMaterialId == one.m_BuildMaterialId;
        });
        if (same == all.end()) {
            all.push_back(one);
        } else {
            same->m_RequiredAmount += one.m_RequiredAmount;
            same->m_CurrentAmount += one.m_CurrentAmount;
        }
    }
}

}  // namespace

void BuildablePreview::WhenEnabled() { previews.push_back(this); }
void BuildablePreview::WhenDisabled() { std::erase(previews, this); }

std::vector<Ref<BuildablePreview>> BuildablePreview::AllPreviewsInScene() {
    std::vector<Ref<BuildablePreview>> open(previews.begin(), previews.end());
    std::erase_if(open, [](const Ref<BuildablePreview>& one) { return !one->IsOpen(); });
    return open;
}

bool BuildablePreview::IsOpen() const {
    const auto parts = Parts();
    return std::any_of(parts.begin(), parts.end(), [](const auto& part) { return part->ActivationState() == Preview; });
}

Vec3 BuildablePreview::PreviewCenter() const {
    Vec3 sum(0);
    const auto parts = Parts();
    for (const auto& part : parts) sum += part->GetTransform().Position();
    return sum / static_cast<float>(std::max<std::size_t>(parts.size(), 1));
}

std::vector<BuildRequirement> BuildablePreview::GetAllBuildRequirements() const {
    std::vector<BuildRequirement> all;
    for (const auto& part : Parts()) Merge(all, part->m_BuildRequirements);
    return all;
}

Buildable* BuildablePreview::ForSale() const {
    for (const auto& part : Parts())
        if (part->requirementMoney && part->ActivationState() == Preview) return part;
    return nullptr;
}

bool BuildablePreview::CanAddBuildMaterials() const {
    const auto parts = Parts();
    return std::none_of(parts.begin(), parts.end(), [](const auto& part) {
        return part->ActivationState() == Preview && part->IsSomebodyInside();
    });
}

bool BuildablePreview::TryAddBuildingMaterial(const BuildingMaterialInfo& material) {
    if (!CanAddBuildMaterials()) return false;
    const auto parts = Parts();
    const auto taker = std::find_if(parts.begin(), parts.end(), [&](const auto& part) {
        return part->ActivationState() == Preview && part->TryAddMaterial(material.m_Id);
    });
    if (taker == parts.end()) return false;
    if (!material.m_UseAudio.Empty()) Sound::PlayAt(material.m_UseAudio, (*taker)->GetTransform().Position());
    bool allStand = true;
    for (const auto& part : parts) {
        if (part->ActivationState() != Preview) continue;
        // A roof waits for the walls that were planned before it.
        if (part->HasAllMaterials() && (allStand || part->m_NeededSpace != SocketType::Roof))
            part->SetActivationState(Placed, true);
        else allStand = false;
    }
    if (!IsOpen()) CompleteBuilding();
    return true;
}

void BuildablePreview::CompleteBuilding() {
    for (const auto& part : Parts()) {
        if (part->ActivationState() == Preview) part->SetActivationState(Placed, true);
        part->m_BuildRequirements.clear();  // a part that is added later counts by itself
    }
    OnAllBuildablesComplete();
    onBuildCompleted.Raise();
}

std::vector<BuildRequirement> BuildablePreview::CancelPreview() {
    std::vector<BuildRequirement> used;
    const Ref<SceneObject> whole = &Object();
    bool isAnyLeft = false;
    for (const auto& part : Parts()) {
        if (part->ActivationState() == Preview) {
            Merge(used, part->m_BuildRequirements);
            World::Get().DestroyNow(&part->Object());
        } else {
            part->m_BuildRequirements.clear();
            isAnyLeft = true;
        }
    }
    if (!isAnyLeft && whole) World::Get().DestroyNow(whole);
    return used;
}

FreeBuildablePreview::SaveList FreeBuildablePreview::SaveMembers() {
    const auto& thing = Need<Buildable>();
    return {thing.ActivationState(), thing.m_BuildRequirements};
}

void FreeBuildablePreview::LoadMembers(const SaveList& members) {
    auto& thing = Need<Buildable>();
    BuildableActivationState state = thing.ActivationState();
    members.Read(state, thing.m_BuildRequirements);
    thing.SetActivationState(state, false);
}

}  // namespace survival
