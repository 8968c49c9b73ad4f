/*
 * Takes the body away from the player at death and gives it back on return, driven by onDeath and
 * onRespawn of the health module. Die locks the controls, drops items, empties the hands and
 * starts the death effects. ComeBack reverses the lock and the effects and resets the needs, then
 * leaves the body itself to StandUp at the end of the frame. Modules that a character lacks are
 * skipped.
 */
#include "survival/body/PlayerDeathHandler.h"

#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "player/PlayerPauseHandler.h"
#include "player/motion/PlayerMotionController.h"
#include "survival/body/RadiationEffector.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemDropHandler.h"

namespace survival {

using namespace engine;
using player::PlayerPauseHandler;

REGISTER_COMPONENT(PlayerDeathHandler)

void PlayerDeathHandler::OnInitialized() {
    if (auto* health = GetModule<player::IHealthManager>()) {
        health->onDeath.Add(this, &PlayerDeathHandler::Die);
        health->onRespawn.Add(this, &PlayerDeathHandler::ComeBack);
    }
}

void PlayerDeathHandler::WhenStarted() {
    const auto* health = GetModule<player::IHealthManager>();
    // Loading raises no onDeath, so a character that is already dead goes through the same steps
    // here.
    if (health && !health->IsAlive()) Die();  // in a game that was saved like this
}

void PlayerDeathHandler::Die() {
    if (auto* pause = GetModule<PlayerPauseHandler>())
        pause->RegisterLocker(
            this, {.UnlockCursor = true, .BlurBackground = true, .BlurForeground = true, .EnableColorTweaks = true});
    // The capsule stays off until StandUp enables it again.
    if (auto* body = GetCharacter()->GetComponent<CapsuleMover>()) body->SetEnabled(false);
    if (auto* pockets = GetModule<player::IInventoryInspectManager>()) pockets->TryStopInspecting(false);
    // This has to come before the hands are emptied, since with Equipped it asks them what they
    // hold.
    DropItems();
    if (auto* hands = GetModule<player::IWieldablesController>()) hands->TryEquipWieldable(nullptr, 1.5f);
    if (auto* effects = GetModule<player::IDeathModule>()) effects->DoDeathEffects();
}

void PlayerDeathHandler::DropItems() {
    auto* dropping = GetModule<ItemDropHandler>();
    auto* pockets = GetModule<Inventory>();
    const auto* hands = GetModule<player::IWieldablesController>();
    if (!dropping || !pockets) return;
    if (m_ItemDropType == All) {
        for (const auto& container : pockets->Containers())
            for (ItemSlot& slot : container->Slots()) dropping->DropItem(slot);
    } else if (m_ItemDropType == Equipped && hands) {
        // The cast gives null for empty hands as well as for something that is no Wieldable, and
        // then nothing is dropped.
        if (const auto* held = dynamic_cast<const Wieldable*>(hands->ActiveWieldable()))
            dropping->DropItem(held->AttachedItem());
    }
}

void PlayerDeathHandler::ComeBack() {
    // The lock was registered under this object, so the same key releases it.
    if (auto* pause = GetModule<PlayerPauseHandler>()) pause->UnregisterLocker(this);
    if (auto* effects = GetModule<player::IDeathModule>()) effects->DoRespawnEffects();
    // Thirst, energy and hunger go to their maximum and radiation to zero; otherwise the player
    // would come back with the needs they died with.
    if (auto* thirst = GetModule<player::IThirstManager>()) thirst->SetThirst(thirst->MaxThirst());
    if (auto* energy = GetModule<player::IEnergyManager>()) energy->SetEnergy(energy->MaxEnergy());
    if (auto* radiation = GetModule<RadiationManager>()) radiation->SetRadiation(0);
    if (auto* hunger = GetModule<player::IHungerManager>()) hunger->SetHunger(hunger->MaxHunger());
    StartRoutine(StandUp());
}

Routine PlayerDeathHandler::StandUp() {
    // By then the other listeners of onRespawn have run, so the body is enabled after their
    // changes and not in between.
    co_await EndOfFrame{};
    if (auto* body = GetCharacter()->GetComponent<CapsuleMover>()) body->SetEnabled(true);
    if (auto* motion = GetModule<player::PlayerMotionController>()) motion->ResetController();
    // Die emptied the hands, so the selection is refreshed once the body is back.
    if (auto* selection = GetModule<WieldableInventorySelectionHandler>()) selection->Refresh();
}

}  // namespace survival
