#include "survival/building/StructureManager.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(Socket)
REGISTER_COMPONENT(StructureManager)

std::optional<Socket::Pose> Socket::PlaceFor(const Buildable& part) const {
    const auto fits = [&](const PieceOffset& one) {
        const auto* pattern = one.m_Buildable ? one.m_Buildable->Original().GetComponent<Buildable>() : nullptr;
        return pattern && pattern->m_PlaceableId == part.m_PlaceableId;
    };
    const auto offset = std::find_if(m_PieceOffsets.begin(), m_PieceOffsets.end(), fits);
    const auto* structure = GetComponentInParent<StructureManager>();
    if (offset == m_PieceOffsets.end() || !structure) return {};

    const Pose pose{GetTransform().PointToWorld(offset->m_PositionOffset),
                    GetTransform().Rotation() * FromEuler(offset->m_RotationOffset)};
    for (const Ref<Buildable>& other : structure->Buildables()) {
        const int shared = static_cast<int>(other->m_SpacesToOccupy) & static_cast<int>(part.m_NeededSpace);
        if (shared && glm::distance(other->GetTransform().Position(), pose.position) < m_Radius) return {};
    }
    return pose;
}

std::vector<Ref<Buildable>> StructureManager::Buildables() const {
    std::vector<Ref<Buildable>> all = m_Buildables;
    std::erase_if(all, [](const Ref<Buildable>& one) { return !one; });
    return all;
}

Buildable& StructureManager::AddPart(const Buildable& pattern, Vec3 position, Quat rotation) {
    auto& part = Instantiate(pattern.Object(), position, rotation, &GetTransform()).Need<Buildable>();
    part.ParentStructure = this;
    m_Buildables.emplace_back(&part);
    return part;
}

void StructureManager::PlayBuildEffects() const {
    if (!m_BuildAudio.Empty()) Sound::PlayAt(m_BuildAudio, GetTransform().Position());
}

// Saved games

namespace {
struct BuildableData {
    int Id = 0;  // of the part in the catalogue
    Vec3 Position{0};
    Quat Rotation = noTurn;
    BuildableActivationState State = BuildableActivationState::Placed;
    std::vector<BuildRequirement> Requirements;
};
BOOST_DESCRIBE_STRUCT(BuildableData, (), (Id, Position, Rotation, State, Requirements))
}  // namespace

StructureManager::SaveList StructureManager::SaveMembers() {
    std::vector<BuildableData> parts;
    for (const Ref<Buildable>& part : Buildables())
        parts.push_back({part->m_PlaceableId, part->GetTransform().Position(), part->GetTransform().Rotation(),
                         part->ActivationState(), part->m_BuildRequirements});
    return {parts};
}

void StructureManager::LoadMembers(const SaveList& members) {
    std::vector<BuildableData> parts;
    members.Read(parts);
    for (const BuildableData& saved : parts) {
        const auto* pattern = dynamic_cast<const Buildable*>(PlaceableDatabase::GetPlaceableById(saved.Id));
        if (!pattern) {
            LogWarning("A part of ", Name(), " is left out: nothing of number ", saved.Id, " can be built");
            continue;
        }
        Buildable& part = AddPart(*pattern, saved.Position, saved.Rotation);
        part.m_BuildRequirements = saved.Requirements;
        part.SetActivationState(saved.State, false);
    }
}

}  // namespace survival
