#include "survival/building/CharacterBuildController.h"

#include "core/input/InputManager.h"
#include "core/saves/SaveableObject.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "player/camera/PlayerLookHandler.h"
#include "survival/building/BuildingGround.h"

#include <algorithm>

namespace survival {

using namespace engine;
using core::InputManager;

REGISTER_COMPONENT(CharacterBuildController)

void CharacterBuildController::OnInitialized() {
    if (auto* looking = GetModule<player::PlayerLookHandler>())
        looking->onPostViewUpdate.Add(this, &CharacterBuildController::Follow);
}

// What is built

void CharacterBuildController::StartBuilding(const Buildable& pattern) {
    const bool isNew = !m_Placeable;
    SetPlaceable(&pattern);
    if (!isNew) return;
    m_NextTimeCanPlace = Time::now + 0.4;  // the second half of the double click that chose it
    if (auto* input = InputManager::Instance()) input->StopInput(core::PlayerActionType::Buildable, true);
    Input::TakeEscape(this, [this] { EndBuilding(); });
}

void CharacterBuildController::EndBuilding() {
    if (!m_Placeable) return;
    SetPlaceable(nullptr);
    Input::LeaveEscape(this);
    if (auto* input = InputManager::Instance()) input->ResetInputs(true);
}

void CharacterBuildController::SetPlaceable(const Buildable* pattern) {
    if (pattern == m_PlaceablePrefab.Get()) return;
    if (m_Placeable) World::Get().DestroyNow(&m_Placeable->Object());
    m_Placeable = nullptr;
    m_PlaceablePrefab = pattern;
    if (pattern) {
        m_Placeable = &Instantiate(*pattern);
        if (auto* saved = m_Placeable->GetComponent<core::SaveableObject>()) saved->UnRegisterSaveable();
        m_Placeable->SetActivationState(BuildableActivationState::Disabled, false);
        m_PlacementAllowed = true;
        Follow();
    }
    onObjectChanged.Raise(m_Placeable);
}

void CharacterBuildController::SelectNextPlaceable(bool next) {
    if (!m_Placeable || m_Placeable->m_BuildableType != BuildableType::SocketBased) return;
    const auto* parts = PlaceableDatabase::GetCategory(PlaceableDatabase::k_CustomBuildingCategoryName);
    if (!parts) return;
    const int count = static_cast<int>(parts->Placeables.size());
    const int index = std::max(PlaceableDatabase::GetIndexInCategory(m_Placeable->m_PlaceableId, parts->Name), 0);
    SetPlaceable(parts->Placeables[(index + (next ? 1 : count - 1)) % count]->Original().GetComponent<Buildable>());
}

// Where

void CharacterBuildController::RotateObject(float notches) {
    if (!m_Placeable) return;
    m_RotationOffset += m_RotationSpeed * notches;
    if (!m_RotateSound.Empty()) Sound::Play(m_RotateSound);
}

void CharacterBuildController::Follow() {
    if (!m_Placeable) return;
    if (const auto pose = FindSocket())
        m_Placeable->GetTransform().SetPositionAndRotation(pose->position, pose->rotation);
    else FollowView();
    const bool isAllowed = IsPlacementAllowed();
    if (std::exchange(m_PlacementAllowed, isAllowed) != isAllowed) m_Placeable->ShowPlacement(isAllowed);
}

/// The one that the character looks at most directly.
std::optional<Socket::Pose> CharacterBuildController::FindSocket() {
    joined = nullptr;
    const Transform& eye = *GetCharacter()->ViewTransform();
    std::vector<const Buildable*> near;
    for (const Collider* one :
         Physics::OverlapSphere(GetTransform().Position(), m_SocketRange, m_BuildableMask, Triggers::Without))
        if (const auto* part = one->GetComponentInParent<Buildable>(); part && part->ParentStructure)
            near.push_back(part);
    std::optional<Socket::Pose> best;
    float smallest = m_ViewAngleThreshold;
    for (const Buildable* part : near)
        for (const Socket* socket : part->GetComponentsInChildren<Socket>()) {
            const Vec3 place = socket->GetTransform().Position();
            const float angle = AngleBetween(place - eye.Position(), eye.Forward());
            if (angle >= smallest || glm::distance(place, GetTransform().Position()) >= m_SocketRange) continue;
            const auto pose = socket->PlaceFor(*m_Placeable);
            if (!pose) continue;
            best = pose;
            smallest = angle;
            joined = part->ParentStructure;
        }
    return best;
}

void CharacterBuildController::FollowView() {
    const Transform& eye = *GetCharacter()->ViewTransform();
    const Vec3 feet = GetTransform().Position();
    auto hit = Physics::Raycast({eye.Position(), eye.Forward()}, m_BuildRange, m_FreePlacementMask, Triggers::Without);
    // Whoever looks into the distance has it ahead on the ground.
    const Vec3 ahead = feet + GetTransform().Forward() * m_BuildRange;
    if (!hit) hit = Physics::Raycast({ahead + up, -up}, 2, m_FreePlacementMask, Triggers::Without);
    m_Surface = hit ? hit->collider : nullptr;
    m_Placeable->GetTransform().SetPositionAndRotation(hit ? hit->point : ahead,
                                                       GetTransform().Rotation() * AngleAxis(m_RotationOffset, up));
}

bool CharacterBuildController::IsPlacementAllowed() const {
    const auto* below = m_Surface ? m_Surface->GetComponentInParent<Buildable>() : nullptr;
    const bool stands = m_Surface && !m_Placeable->m_RequiresSockets && (!below || m_Placeable->m_PlaceOnBuildables);
    if (!joined && !stands) return false;
    if (!m_Placeable->m_RequiresSockets && !BuildingGround::Holds(*m_Placeable)) return false;
    const std::vector<Collider*> touched = m_Placeable->Overlaps(m_OverlapCheckMask);
    return std::all_of(touched.begin(), touched.end(), [&](const Collider* one) {
        const auto* part = one->GetComponentInParent<Buildable>();
        return joined && part && part->ParentStructure == joined;
    });
}

// Planning

void CharacterBuildController::PlaceObject() {
    if (!m_Placeable || !Time::Reached(m_NextTimeCanPlace)) return;
    Follow();
    if (!m_PlacementAllowed) {
        if (!m_InvalidPlaceSound.Empty()) Sound::Play(m_InvalidPlaceSound);
        m_NextTimeCanPlace = Time::now + 0.5;
        return;
    }
    Plan();
    player::CameraShakeHandler::DoShake(m_CameraShake);
    if (m_Placeable->m_BuildableType == BuildableType::Free) EndBuilding();
}

void CharacterBuildController::Plan() {
    const Vec3 place = m_Placeable->GetTransform().Position();
    const Quat turn = m_Placeable->GetTransform().Rotation();
    Buildable* planned = nullptr;
    if (m_Placeable->m_BuildableType == BuildableType::Free) {
        planned = &Instantiate(m_PlaceablePrefab->Object(), place, turn).Need<Buildable>();
    } else {
        StructureManager* structure = joined;
        if (!structure)
            structure = &Instantiate(*PlaceableDatabase::Instance()->m_Structure, place, turn).Need<StructureManager>();
        planned = &structure->AddPart(*m_PlaceablePrefab, place, turn);
    }
    const bool isDone = planned->m_BuildRequirements.empty() && !planned->requirementMoney;
    planned->SetActivationState(isDone ? BuildableActivationState::Placed : BuildableActivationState::Preview, true);
}

}  // namespace survival
