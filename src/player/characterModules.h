#pragma once
// What else a character may carry about, as those see it who walk, look and listen for it: health, hunger, stamina,
// things in the hands. Each is found by player::Character::GetModule, and may be missing.

#include "player/Character.h"

#include <algorithm>

namespace survival {
struct BuildingMaterialInfo;
}

namespace player {

enum class DamageType { Generic, Cut, Hit, Stab, Bullet };
enum class DamageResult { Default, Critical, Blocked, Reflected, Ignored };
BOOST_DESCRIBE_ENUM(DamageType, Generic, Cut, Hit, Stab, Bullet)

/// A blow. What isn't known of it stays zero.
struct DamageInfo {
    float Damage = 0;                       // health that it costs; the sign doesn't matter
    engine::Ref<player::Character> Source;  // who dealt it
    DamageType Type = DamageType::Generic;
    engine::Vec3 HitPoint{0}, HitDirection{0};  // in the world
    float HitImpulse = 0;                       // newton seconds that push a body which dies of it
};

struct IHealthManager {
    virtual ~IHealthManager() = default;
    virtual bool IsAlive() const = 0;
    virtual float Health() const = 0;
    virtual float PrevHealth() const = 0;  // before it last changed
    virtual float MaxHealth() const = 0;
    virtual void SetMaxHealth(float value) = 0;
    virtual void RestoreHealth(float amount) = 0;           // brings the dead back
    virtual void ReceiveDamage(const DamageInfo& hit) = 0;  // seen, heard and felt
    virtual void ReceiveDamage(float amount) = 0;           // creeping, as by hunger

    engine::Event<const DamageInfo&> onDamageTaken;  // after the two below
    engine::Event<float> onHealthChanged;            // with the new health
    engine::Event<> onDeath, onRespawn;
    engine::Event<float> onHealthRestored;  // with what was asked for
    engine::Event<float> onMaxHealthChanged;
};

/// Something that can be hit: where a weapon meets a collider, it hands its blow to this.
struct IDamageReceiver {
    virtual ~IDamageReceiver() = default;
    virtual DamageResult HandleDamage(DamageInfo hit) = 0;
};

/// What is seen of a death, and of coming back.
struct IDeathModule {
    virtual ~IDeathModule() = default;
    virtual void DoDeathEffects() = 0;
    virtual void DoRespawnEffects() = 0;
};

struct IHungerManager {
    virtual ~IHungerManager() = default;
    virtual float Hunger() const = 0;  // 0: starving
    virtual float MaxHunger() const = 0;
    virtual bool HasMaxHunger() const = 0;
    virtual void SetHunger(float value) = 0;
    virtual void SetMaxHunger(float value) = 0;
    engine::Event<float> onHungerChanged, onMaxHungerChanged;
};

struct IThirstManager {
    virtual ~IThirstManager() = default;
    virtual float Thirst() const = 0;  // 0: parched
    virtual float MaxThirst() const = 0;
    virtual bool HasMaxThirst() const = 0;
    virtual void SetThirst(float value) = 0;
    virtual void SetMaxThirst(float value) = 0;
    engine::Event<float> onThirstChanged, onMaxThirstChanged;
};

struct IEnergyManager {
    virtual ~IEnergyManager() = default;
    virtual float Energy() const = 0;  // 0: worn out
    virtual float MaxEnergy() const = 0;
    virtual void SetEnergy(float value) = 0;
    virtual void SetMaxEnergy(float value) = 0;
    engine::Event<float> onEnergyChanged, onMaxEnergyChanged;
};

struct ITemperatureManager {
    virtual ~ITemperatureManager() = default;
    virtual float Temperature() const = 0;  // 0..1
    virtual void SetTemperature(float value) = 0;
};

struct IStaminaController {
    virtual ~IStaminaController() = default;
    virtual float Stamina() const = 0;  // 0..1
    virtual void SetStamina(float value) = 0;
    engine::Event<float> onStaminaChanged;
};

/// Something in the hands that tires whoever uses it.
struct IStaminaDepleter {
    virtual ~IStaminaDepleter() = default;
    engine::Event<float> onDepleteStamina;  // by how much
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
    virtual float EquipDuration() const = 0;           // seconds to take it up, and to put it away
    virtual float HolsterDuration() const = 0;
    engine::Event<> onEquippingStarted;
    engine::Event<float> onHolsteringStarted;  // how fast
};

struct IWieldablesController {
    virtual ~IWieldablesController() = default;
    virtual engine::Component* ActiveWieldable() const = 0;  // null: empty hands
    virtual bool IsEquipping() const = 0;                    // something is being put away and taken up
    /// Puts away what is held and takes this up in its place; null: what is always there, or nothing. False, and
    /// nothing happens, while one is at it already.
    virtual bool TryEquipWieldable(engine::Component* wieldable, float holsterSpeed = 1) = 0;

    engine::Event<engine::Component*> onWieldableHolsterStart;  // with what is put away; null: empty hands
    engine::Event<engine::Component*> onWieldableEquipped;      // null: empty hands
};

struct IWieldableDropHandler {
    virtual ~IWieldableDropHandler() = default;
    virtual void DropWieldable() = 0;
};

/// The mark in the middle of the view while this is held.
struct ICrosshairHandler {
    virtual ~ICrosshairHandler() = default;
    virtual int CrosshairIndex() const = 0;
    virtual void SetCrosshairIndex(int index) = 0;
    virtual void ResetCrosshair() = 0;               // to its usual one
    virtual float GetCrosshairAccuracy() const = 0;  // degrees to each side that it may miss by
    engine::Event<int> onCrosshairIndexChanged;
};

struct IWeightHandler {
    virtual ~IWeightHandler() = default;
    virtual float TotalWeight() const = 0;  // kilograms
    engine::Event<> onWeightChanged;
};

/// Those who forbid an action for now, such as somebody who runs. Each counts once, until it takes that back or is
/// gone.
class ActionBlockers {
public:
    void Register(const engine::Referable* blocker) {
        Unregister(blocker);
        all.emplace_back(blocker);
    }
    void Unregister(const engine::Referable* blocker) {
        std::erase_if(all, [&](const auto& one) { return !one || one.Get() == blocker; });
    }
    bool Any() const {
        return std::any_of(all.begin(), all.end(), [](const auto& one) { return one.Get() != nullptr; });
    }

private:
    std::vector<engine::Ref<const engine::Referable>> all;
};

enum class UsePhase { Start, Hold, End };

struct IUseHandler {
    virtual ~IUseHandler() = default;
    virtual void Use(UsePhase phase) = 0;
    engine::Event<> onUse;
    ActionBlockers useBlockers;
};

struct IAimHandler {
    virtual ~IAimHandler() = default;
    virtual bool IsAiming() const = 0;
    virtual void StartAiming() = 0;
    virtual void EndAiming() = 0;
    ActionBlockers aimBlockers;
};

struct IReloadHandler {
    virtual ~IReloadHandler() = default;
    virtual void StartReloading() = 0;
    ActionBlockers reloadBlockers;
};

// Building, and what is carried in pockets.

struct IBuildingController {
    virtual ~IBuildingController() = default;
    virtual void SelectNextPlaceable(bool next) = 0;  // false: the one before
    virtual void RotateObject(float notches) = 0;
    virtual void PlaceObject() = 0;
    virtual void EndBuilding() = 0;
};

/// Something that has been begun, and takes what it is built of one by one.
struct IBuildablePreview {
    virtual ~IBuildablePreview() = default;
    /// False when it needs no more of that, or somebody stands in its way.
    virtual bool TryAddBuildingMaterial(const survival::BuildingMaterialInfo& material) = 0;
};

struct IStructureDetector {
    virtual ~IStructureDetector() = default;
    virtual engine::Component* StructureInView() const = 0;  // an IBuildablePreview; null: none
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

}  // namespace player
