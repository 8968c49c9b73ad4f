#include "office/displays/HouseBoxSpawner.h"

#include "core/EventManager.h"
#include "core/effects/ObjectPoolManager.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "office/displays/PortableObject.h"
#include "player/Player.h"
#include "shopfloor/placing/BuildableController.h"

#include <algorithm>

namespace office {

using namespace engine;
using core::EventManager;

REGISTER_COMPONENT(HouseBoxSpawner)

void HouseBoxSpawner::WhenCreated() {
    EventManager::houseAdvertAddedFromAd.AddWhileEnabled(this, &HouseBoxSpawner::SpawnNewHouseBoxInGame);
    EventManager::houseAdvertRemovedFromAd.AddWhileEnabled(this, &HouseBoxSpawner::RemoveHouseBox);
    EventManager::OnComissionContractExpiraionDayCome.AddWhileEnabled(this, &HouseBoxSpawner::RemoveHouseBox);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &HouseBoxSpawner::SpawnMissingBoxes);
}

HouseBoxControllerr* HouseBoxSpawner::GetHouseBoxByHouseNo(int houseNo) const {
    const auto found = std::ranges::find(spawnedHouseDatas, houseNo, &SpawnedHouseBoxDatas::houseNo);
    return found == spawnedHouseDatas.end() ? nullptr : found->box.Get();
}

void HouseBoxSpawner::SpawnNewHouseBoxInGame(int houseNo, int houseModelIndex) {
    if (GetHouseBoxByHouseNo(houseNo)) return;
    const Vec3 place = FindEmptyPointInArea();
    // The houses in the row by the window are seen from the street.
    spawnedHouseDatas.push_back({houseNo, houseModelIndex, place, {0, place.z > 0 ? 0 : 180, 0}, {}});
    SpawnMissingBoxes();
}

void HouseBoxSpawner::SpawnMissingBoxes() {
    const Transform& table = GetTransform();
    for (SpawnedHouseBoxDatas& house : spawnedHouseDatas) {
        if (house.box) continue;
        // Not below the table, which would save them, too.
        auto* pool = core::ObjectPoolManager::Instance();  // the title has none
        SceneObject& box = pool ? pool->GetItem(*houseBoxPrefab, 1, 5, true) : Instantiate(*houseBoxPrefab);
        box.GetTransform().SetPositionAndRotation(table.PointToWorld(house.localPosition),
                                                  table.Rotation() * FromEuler(house.localEulerAngles));
        box.SetActive(true);
        house.box = &box.Need<HouseBoxControllerr>();
        house.box->ShowHouse(house.houseNo, house.houseModelIndex);
    }
}

void HouseBoxSpawner::RemoveHouseBox(int houseNo) {
    const auto house = std::ranges::find(spawnedHouseDatas, houseNo, &SpawnedHouseBoxDatas::houseNo);
    if (house == spawnedHouseDatas.end()) return;
    if (house->box) {
        auto* builder = player::Player::Module<shopfloor::BuildableController>();
        if (builder && builder->BuildableObject() == house->box->portableObject.Get()) {
            house->box->portableObject->CanPlace = true;  // anywhere: it goes
            builder->Place();
        }
        if (auto* pool = core::ObjectPoolManager::Instance()) pool->SendPool(house->box->Object());
        else Destroy(&house->box->Object());
    }
    spawnedHouseDatas.erase(house);
}

/// Row by row along the table's depth, beginning at its right end by the window. When all is full: the middle.
Vec3 HouseBoxSpawner::FindEmptyPointInArea() const {
    constexpr Vec3 half{0.125f, 0.1f, 0.115f};  // of a house
    constexpr float rounding = 0.001f;
    const Vec2 end = area / 2.0f;
    for (float x = end.x; x >= -end.x - rounding; x -= step.x)
        for (float z = end.y; z >= -end.y - rounding; z -= step.y) {
            const Vec3 middle = GetTransform().PointToWorld({x, 0.05f + half.y, z});
            if (Physics::OverlapBox(middle, half, GetTransform().Rotation(), layerMask, Triggers::Without).empty())
                return {x, 0, z};
        }
    return Vec3(0);
}

void HouseBoxSpawner::NotePlaces() {
    const Transform& table = GetTransform();
    for (SpawnedHouseBoxDatas& house : spawnedHouseDatas) {
        if (!house.box) continue;
        const PortableObject& box = *house.box->portableObject;
        const bool moved = box.buildingMoveActive;  // it is saved where it stood
        const Vec3 place = moved ? box.LastPlacedPosition : box.GetTransform().Position();
        const Quat turn = moved ? FromEuler(box.LastPlacedEuler) : box.GetTransform().Rotation();
        house.localPosition = table.PointToLocal(place);
        house.localEulerAngles = ToEuler(glm::inverse(table.Rotation()) * turn);
    }
}

core::ISaveableComponent::SaveList HouseBoxSpawner::SaveMembers() {
    NotePlaces();
    return {spawnedHouseDatas};
}

}  // namespace office
