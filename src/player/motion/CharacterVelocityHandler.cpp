/*
 * Keeps the motion controller's VelocityMod in step with the load in the hands, the number of
 * carried objects and hunger. Carry and equip events recalculate it at once, as does a weight
 * change of the equipped item, while hunger is polled. Each recalculation multiplies the three
 * factors afresh, so nothing builds up from one to the next.
 */
#include "player/motion/CharacterVelocityHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/motion/PlayerMotionController.h"

#include <cmath>

namespace player {

using namespace engine;

REGISTER_COMPONENT(CharacterVelocityHandler)

void CharacterVelocityHandler::OnInitialized() {
    if (auto* carrying = GetModule<IObjectCarryController>())
        carrying->onCarriedCountChanged.Add(this, &CharacterVelocityHandler::Update);
    if (auto* hands = GetModule<IWieldablesController>())
        hands->onWieldableEquipped.Add(this, &CharacterVelocityHandler::TakeWieldable);
}

void CharacterVelocityHandler::EachFrame() {
    if (!IsInitialized() || !Time::Reached(nextLook)) return;
    nextLook = Time::now + 3;  // hunger grows slowly
    Update();
}

void CharacterVelocityHandler::TakeWieldable(Component* wieldable) {
    // Lets go of the old item's event first, or it would go on triggering updates after the swap.
    if (weight) weight->onWeightChanged.RemoveAll(this);
    weight = wieldable ? wieldable->GetComponent<IWeightHandler>() : nullptr;
    if (weight) weight->onWeightChanged.Add(this, &CharacterVelocityHandler::Update);
    Update();
}

void CharacterVelocityHandler::Update() {
    auto* motion = GetModule<PlayerMotionController>();
    if (!motion) return;
    const auto* carrying = GetModule<IObjectCarryController>();
    const auto* stomach = GetModule<IHungerManager>();
    // A weight of 15 gives 0.75; 60 or more gives 0.
    const float light = weight ? 1 - Clamp01(weight->TotalWeight() / 60) : 1;
    const float free = carrying ? std::pow(0.95f, static_cast<float>(carrying->CarriedObjectsCount())) : 1;
    const float fed = stomach && stomach->Hunger() <= 0 ? 0.9f : 1;
    // A factor of 0.5 at strength 0.4 becomes 0.6 + 0.2 = 0.8.
    const auto counted = [](float factor, float strength) { return 1 - strength + factor * strength; };
    motion->VelocityMod = counted(light, m_WieldableWeightVelocityMod) * counted(free, m_CarriablesCountVelocityMod) *
                          counted(fed, m_LowVitalsVelocityMod);
}

}  // namespace player
