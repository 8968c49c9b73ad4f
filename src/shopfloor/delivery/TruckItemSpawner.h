#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "engine/object/Layers.h"
#include "engine/physics/Collider.h"

namespace core {
struct FurnitureData;
struct ProductData;
}  // namespace core
namespace shopfloor {
class ProductBoxController;
struct TwitchProductInfo;
}  // namespace shopfloor

namespace shopfloor {

/// The bay where deliveries appear. It lies before the shop or before the warehouse; the truck manager moves it.
class TruckItemSpawner : public core::pinnacrest::Singleton<TruckItemSpawner> {
public:
    static constexpr int MAXIMUM_CARGOAREA_QUANTITY = 50;  // of boxes and packages that may lie here when more is paid

    /// Puts a full box of the product, or a package with the furniture, on the first free place. False when all are
    /// taken. A gift says how much is in the box, and from whom.
    bool SpawnItem(core::ProductData* product, core::FurnitureData* furniture, bool isBigBox,
                   const shopfloor::TwitchProductInfo* gift = nullptr);
    bool HasRoom() const;
    /// Boxes and packages that lie here; it stops counting at the limit.
    int GetStoreBoxCountInCargoArea() const;
    /// Those in the other bay come second.
    std::vector<shopfloor::ProductBoxController*> GetStoreBoxesInCargoArea() const;

private:
    bool HasItem(engine::Vec3 place) const;
    std::vector<engine::Collider*> LyingIn(const engine::Transform& bay) const;

    engine::Ref<engine::Template> furnitureCardboardPrefab, productCargoBoxSmallPrefab, productCargoBoxBigPrefab;
    std::vector<engine::Vec3> spawnPoints;                     // in the bay, in the order in which they fill
    engine::Vec3 placeSize{0.8f};                              // metres that must be free
    engine::Ref<engine::BoxCollider> checkCargoBoxesCollider;  // the whole bay
    engine::LayerMask obstacleMask;

    BOOST_DESCRIBE_CLASS(TruckItemSpawner, (engine::Component), (), (),
                         (furnitureCardboardPrefab, productCargoBoxSmallPrefab, productCargoBoxBigPrefab, spawnPoints,
                          placeSize, checkCargoBoxesCollider, obstacleMask))
};

}  // namespace shopfloor
