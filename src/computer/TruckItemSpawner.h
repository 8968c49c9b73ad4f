#pragma once

#include "core/Singletons.h"
#include "engine/physics/Collider.h"

namespace shopfloor {
class ProductBoxController;
}

namespace computer {

/// Where deliveries are put down.
class TruckItemSpawner : public core::pinnacrest::Singleton<TruckItemSpawner> {
public:
    std::vector<shopfloor::ProductBoxController*> GetStoreBoxesInCargoArea() const;

private:
    engine::Ref<engine::BoxCollider> checkCargoBoxesCollider;  // a trigger as large as the whole place

    BOOST_DESCRIBE_CLASS(TruckItemSpawner, (engine::Component), (), (), (checkCargoBoxesCollider))
};

}  // namespace computer
