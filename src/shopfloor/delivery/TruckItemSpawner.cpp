/*
 * Finds free places in the delivery bay and puts boxes and packages on them. Which places are
 * taken isn't recorded: HasRoom and SpawnItem ask physics anew through HasItem, so a place counts
 * as free once nothing solid lies there. The places are relative to this object's transform and
 * move with it. LyingIn takes a transform of its own, so that the boxes in a bay can be listed
 * while this object stands at the other.
 */
#include "shopfloor/delivery/TruckItemSpawner.h"

#include "core/catalogue/FurnitureData.h"
#include "core/catalogue/ProductData.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/FurnitureOpener.h"
#include "shopfloor/delivery/TruckManager.h"

#include <set>

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(TruckItemSpawner)

bool TruckItemSpawner::HasItem(Vec3 place) const {
    constexpr float counts = 0.45f;  // what only touches the edge of a place leaves it free
    return !Physics::OverlapBox(GetTransform().PointToWorld(place), placeSize * counts, GetTransform().Rotation(),
                                obstacleMask, Triggers::Without)
                .empty();
}

bool TruckItemSpawner::HasRoom() const {
    return std::any_of(spawnPoints.begin(), spawnPoints.end(), [this](Vec3 place) { return !HasItem(place); });
}

bool TruckItemSpawner::SpawnItem(core::ProductData* product, core::FurnitureData* furniture, bool isBigBox,
                                 const shopfloor::TwitchProductInfo* gift) {
    for (const Vec3 place : spawnPoints) {
        if (HasItem(place)) continue;
        // Furniture decides first; isBigBox matters only for a product.
        const Template& pattern = furniture  ? *furnitureCardboardPrefab
                                  : isBigBox ? *productCargoBoxBigPrefab
                                             : *productCargoBoxSmallPrefab;
        // They don't stand in rank and file.
        const Vec3 floor = GetTransform().PointToWorld({place.x, place.y - placeSize.y / 2, place.z});
        // The angle follows from the place alone, so a place gives the same one each time. Place
        // (1, 0, 2): 47 + 62 = 109 leaves 1 when divided by 9, and 1 + 2 = 3 leaves 1 when divided
        // by 2, which is over 0.5 and adds 90: 91 degrees.
        const float yaw =
            std::fmod(place.x * 47 + place.z * 31, 9.0f) + (std::fmod(place.x + place.z, 2.0f) > 0.5f ? 90 : 180);
        SceneObject& thing = Instantiate(pattern, floor, AngleAxis(yaw, up));
        if (furniture) thing.Need<shopfloor::FurnitureOpener>().SetFurniture(furniture->specialId);
        else thing.GetComponentInChildren<shopfloor::PlaceableInteractInfoBox>(true)->FillProducts(*product, gift);
        return true;
    }
    return false;
}

std::vector<Collider*> TruckItemSpawner::LyingIn(const Transform& bay) const {
    return Physics::OverlapBox(bay.PointToWorld(checkCargoBoxesCollider->Center()),
                               checkCargoBoxesCollider->Size() * 0.45f, bay.Rotation(), obstacleMask,
                               Triggers::Without);
}

int TruckItemSpawner::GetStoreBoxCountInCargoArea() const {
    // A box with several colliders is found once for each of them; the set counts it once.
    std::set<const SceneObject*> things;
    for (const Collider* collider : LyingIn(GetTransform())) {
        const SceneObject* thing = nullptr;
        if (const auto* box = collider->GetComponentInParent<ProductBoxController>()) thing = &box->Object();
        if (const auto* package = collider->GetComponentInParent<shopfloor::FurnitureOpener>())
            thing = &package->Object();
        if (thing) things.insert(thing);
        // Checked after each single insertion, so the result never goes past the limit.
        if (things.size() == MAXIMUM_CARGOAREA_QUANTITY) break;
    }
    return static_cast<int>(things.size());
}

std::vector<ProductBoxController*> TruckItemSpawner::GetStoreBoxesInCargoArea() const {
    std::vector<ProductBoxController*> boxes;
    const auto add = [&](const Transform& bay) {
        for (const Collider* collider : LyingIn(bay))
            if (auto* box = collider->GetComponentInParent<ProductBoxController>())
                if (std::find(boxes.begin(), boxes.end(), box) == boxes.end()) boxes.push_back(box);
    };
    // The bay where this object stands goes first. It can come up again as one of the two routes
    // below, and the search in `add` keeps its boxes from being listed twice.
    add(GetTransform());
    if (const auto* manager = TruckManager::Instance())
        for (const bool toStorage : {false, true}) add(*manager->Route(toStorage).itemSpawnTransform);
    return boxes;
}

}  // namespace shopfloor
