#pragma once
// What else a character may carry about, as those see it who walk, look and listen for it: health, hunger, stamina,
// things in the hands. Each is found by player::Character::GetModule, and may be missing.

#include "engine/object/object.h"

namespace player {
class Character;
}

namespace survival {

struct DamageInfo {
    float Damage = 0;
};

struct IHealthManager {
    virtual ~IHealthManager() = default;
    virtual bool IsAlive() const = 0;
    virtual float Health() const = 0;
    virtual float PrevHealth() const = 0;  // before it last changed
    virtual float MaxHealth() const = 0;

    engine::Event<DamageInfo> onDamageTaken;
    engine::Event<float> onHealthChanged;  // with the new health
    engine::Event<> onDeath;
};

struct IHungerManager {
    virtual ~IHungerManager() = default;
    virtual float Hunger() const = 0;  // 0: starving
    virtual float MaxHunger() const = 0;
};

struct IStaminaController {
    virtual ~IStaminaController() = default;
    engine::Event<float> onStaminaChanged;  // 0..1
};

struct IObjectCarryController {
    virtual ~IObjectCarryController() = default;
    virtual int CarriedObjectsCount() const = 0;
    engine::Event<int> onCarriedCountChanged;
};

// What is held in the hands, and what can be done with it. The latter sit on its object, as far as it can do them.

struct IWieldable {
    virtual ~IWieldable() = default;
    virtual player::Character* Character() const = 0;  // who holds it
    engine::Event<> onEquippingStarted;
    engine::Event<float> onHolsteringStarted;  // how fast
};

struct IWieldablesController {
    virtual ~IWieldablesController() = default;
    engine::Event<engine::Component*> onWieldableEquipped;  // null: empty hands
};

struct IWieldableDropHandler {
    virtual ~IWieldableDropHandler() = default;
    virtual void DropWieldable() = 0;
};

struct IWeightHandler {
    virtual ~IWeightHandler() = default;
    virtual float TotalWeight() const = 0;  // kilograms
    engine::Event<> onWeightChanged;
};

enum class UsePhase { Start, Hold, End };

struct IUseHandler {
    virtual ~IUseHandler() = default;
    virtual void Use(UsePhase phase) = 0;
};

struct IAimHandler {
    virtual ~IAimHandler() = default;
    virtual bool IsAiming() const = 0;
    virtual void StartAiming() = 0;
    virtual void EndAiming() = 0;
};

struct IReloadHandler {
    virtual ~IReloadHandler() = default;
    virtual void StartReloading() = 0;
};

// Building, and what is carried in pockets.

struct IBuildingController {
    virtual ~IBuildingController() = default;
    virtual void SelectNextPlaceable(bool next) = 0;  // false: the one before
    virtual void RotateObject(float notches) = 0;
    virtual void PlaceObject() = 0;
    virtual void EndBuilding() = 0;
};

struct IStructureDetector {
    virtual ~IStructureDetector() = default;
    virtual engine::Component* StructureInView() const = 0;  // one that is still being built; null: none
    virtual void CancelStructureInView() = 0;
};

struct IInventoryMaterialsHandler {
    virtual ~IInventoryMaterialsHandler() = default;
    virtual void AddMaterial(engine::Component* structure) = 0;
};

struct IInventoryInspectManager {
    virtual ~IInventoryInspectManager() = default;
    virtual bool IsInspecting() const = 0;
    virtual bool TryInspect() = 0;  // the player's own things; false: not now
    virtual bool TryStopInspecting(bool force) = 0;
};

struct IItemWheelUI {
    virtual ~IItemWheelUI() = default;
    virtual bool IsVisible() const = 0;
    virtual void StartInspection() = 0;
    virtual void EndInspection() = 0;
    virtual void UpdateSelection(engine::Vec2 direction) = 0;  // of length 1, or 0
};

}  // namespace survival
