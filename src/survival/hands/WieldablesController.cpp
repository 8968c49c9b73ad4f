#include "survival/hands/WieldablesController.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"

#include <algorithm>
#include <utility>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldablesController)

void WieldablesController::OnInitialized() {
    if (!m_DefaultWieldable) return;
    fallback = SpawnWieldable(*m_DefaultWieldable);
    TryEquipWieldable(fallback);
}

Wieldable* WieldablesController::SpawnWieldable(const Template& pattern) {
    SceneObject& object = Instantiate(pattern, GetTransform().Position(), GetTransform().Rotation(), &GetTransform());
    auto* wieldable = object.GetComponent<Wieldable>();
    if (!wieldable) {
        LogError("'", object.Name(), "' can't be held: it has no Wieldable");
        Destroy(&object);
        return nullptr;
    }
    m_Wieldables.emplace_back(wieldable);
    wieldable->SetWielder(GetCharacter());
    object.SetActive(false);
    return wieldable;
}

bool WieldablesController::TryEquipWieldable(Component* wieldable, float holsterSpeed) {
    const auto found = std::find_if(m_Wieldables.begin(), m_Wieldables.end(),
                                    [&](const auto& one) { return one && one.Get() == wieldable; });
    if (IsEquipping() || (wieldable && found == m_Wieldables.end())) return false;
    StartRoutine(Equip(wieldable ? found->Get() : nullptr, std::clamp(holsterSpeed, 0.1f, 10.0f)));
    return true;
}

/// From a seat at a till or a table one doesn't see one's own hands hanging in the air.
void WieldablesController::LateFrame() {
    constexpr float ownEye = 0.2f;  // metres
    Camera* camera = Camera::Main();
    if (!camera || Object().Layer() == 0) return;
    const LayerMask hands = LayerMask::Of(Object().Layer());
    // The camera is still where the eye was in the last frame: that may be half a metre for who runs.
    const Vec3 place = std::exchange(lastPlace, GetTransform().Position());
    const bool own = glm::distance(camera->GetTransform().Position(), place) < ownEye;
    camera->layers = own ? LayerMask{camera->layers.bits | hands.bits} : camera->layers.Without(hands);
}

Routine WieldablesController::Equip(Ref<Wieldable> next, float holsterSpeed) {
    m_IsEquipping = true;
    const Ref<Wieldable> last = m_ActiveWieldable;
    onWieldableHolsterStart.Raise(last);
    if (last) last->OnHolster(holsterSpeed);
    co_await Seconds{last ? last->HolsterDuration() / holsterSpeed : 0};
    if (last) last->Object().SetActive(false);
    if (!next) next = fallback;
    if (next) {
        next->Object().SetActive(true);
        next->OnEquip();
    }
    m_ActiveWieldable = next;
    onWieldableEquipped.Raise(next);
    m_IsEquipping = false;
}

}  // namespace survival
