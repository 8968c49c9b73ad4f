#include "survival/building/Buildable.h"

#include "core/form.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "player/ComesBack.h"
#include "player/Interactable.h"
#include "player/MaterialChanger.h"
#include "player/Player.h"
#include "survival/building/StructureManager.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(Buildable)

void Buildable::WhenCreated() {
    form = core::FormOf(Object());
    if (!GetComponent<player::MaterialChanger>()) Object().AddComponent<player::MaterialChanger>();
    // In older games something may still lie below a floor, or in a crate.
    if (!m_RequiresSockets)
        core::LevelManager::onGameLoaded.AddWhileEnabled(this, [this] {
            if (m_ActivationState == BuildableActivationState::Placed) PutOutWhatLiesInside();
        });
}

void Buildable::SetActivationState(BuildableActivationState state, bool playEffects) {
    const auto& database = *PlaceableDatabase::Instance();
    const bool isPlaced = state == BuildableActivationState::Placed;
    m_ActivationState = state;
    Object().SetLayer((isPlaced ? database.m_BuildableMask : database.m_BuildablePreviewMask).index, true);
    for (Collider* collider : GetComponentsInChildren<Collider>(true))
        collider->SetEnabled(state != BuildableActivationState::Disabled);
    if (isPlaced) Need<player::MaterialChanger>().SetDefaultMaterial();
    else ShowPlacement(true);

    if (!playEffects || state == BuildableActivationState::Disabled) return;
    const Vec3 place = GetTransform().Position();
    const SoundClip& sound = isPlaced ? m_BuildAudio : m_PlacementAudio;
    if (!sound.Empty()) Sound::PlayAt(sound, place);
    if (!isPlaced) return;
    PutOutWhatLiesInside();
    Tween::Scale(GetTransform(), 1, 0.18f).SetFrom(0.94f).SetEase(Ease::OutBack);
    if (m_BuildFX) Destroy(&Instantiate(*m_BuildFX, place, noTurn), 2);
}

void Buildable::ShowPlacement(bool isAllowed) {
    const auto& database = *PlaceableDatabase::Instance();
    Need<player::MaterialChanger>().SetOverrideMaterial(isAllowed ? database.m_PlacementAllowedMaterial
                                                                  : database.m_PlacementDeniedMaterial);
}

bool Buildable::TryAddMaterial(BuildMaterialReference material) {
    for (BuildRequirement& one : m_BuildRequirements)
        if (one.m_BuildMaterialId == material && !one.IsCompleted()) return ++one.m_CurrentAmount;
    return false;
}

bool Buildable::HasAllMaterials() const {
    return std::all_of(m_BuildRequirements.begin(), m_BuildRequirements.end(),
                       [](const BuildRequirement& one) { return one.IsCompleted(); });
}

std::vector<Collider*> Buildable::Overlaps(LayerMask layers, float lower) const {
    constexpr float skin = 0.03f;  // metres that may touch
    const Transform& transform = GetTransform();
    std::vector<Collider*> found = Physics::OverlapBox(transform.PointToWorld(form.Center()) - up * lower,
                                                       glm::max(form.Size() / 2.0f - skin, 0.01f), transform.Rotation(),
                                                       layers, Triggers::Without);
    std::erase_if(found, [this](const Collider* one) { return one->GetTransform().IsChildOf(GetTransform()); });
    return found;
}

/// Nobody would get it again. It comes to lie beside this; what was in a wall, on the side of who builds.
void Buildable::PutOutWhatLiesInside() const {
    constexpr float flat = 0.03f;  // metres: what lies on the ground
    const auto* builder = player::Player::LocalPlayer();
    for (const Collider* one : Overlaps({}, flat)) {
        Rigidbody* thing = one->GetComponent<player::Interactable>() ? one->Body() : nullptr;
        if (!thing || thing->GetComponentInParent<player::Character>()) continue;  // it stands, or somebody carries it
        Vec3 place = thing->GetTransform().Position();
        place.y = GetTransform().Position().y;
        if (m_RequiresSockets && builder) place = builder->GetTransform().Position();
        player::ComesBack::LetGo(thing->Object(), place);
        thing->Need<player::ComesBack>().Return();
    }
}

bool Buildable::IsSomebodyInside() const {
    // Its box alone would forbid to stand in the doorway.
    const auto standsIn = [this](const Collider* somebody) {
        const Bounds body = somebody->GetBounds();
        const std::vector<Collider*> touched = Physics::OverlapBox(body.Center(), body.Size() / 2.0f - 0.03f, noTurn,
                                                                   LayerMask::Of(Object().Layer()), Triggers::Without);
        return std::any_of(touched.begin(), touched.end(),
                           [this](const Collider* one) { return one->GetTransform().IsChildOf(GetTransform()); });
    };
    const std::vector<Collider*> people = Overlaps(PlaceableDatabase::Instance()->m_EntityMask);
    return std::any_of(people.begin(), people.end(), standsIn);
}

}  // namespace survival
