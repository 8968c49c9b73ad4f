#include "shopfloor/areas/ToyCarsCardProduct.h"

#include "collection/CarLook.h"
#include "collection/making/packShapes.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace shopfloor {

using namespace engine;
using core::ProductScriptableObjects;

REGISTER_COMPONENT(ToyCarsCardProduct)

void ToyCarsCardProduct::SetupToyCarCard(ProductScriptableObjects& car) {
    ResetToyCar();
    localProductData = &car;
    const int id = car.productData.carDataSO->specialId;
    toyCarsCardRenderer->SetShape(collection::CarLook::Blister(id));
    toyCarsCardRenderer->Object().SetActive(true);
    carSpawnPoint->SetLocalPosition(
        collection::PlaceInBlister(Shapes::Get(collection::CarLook::Loose(id))->GetBounds()));
}

void ToyCarsCardProduct::SpawnCar(ProductScriptableObjects& car) {
    auto* toy = shopfloor::ProductsInfoBase::SpawnProduct(car, carSpawnPoint.Get());
    LastSpawnedCar = toy ? &toy->Object() : nullptr;
}

void ToyCarsCardProduct::ResetToyCar() {
    if (LastSpawnedCar) Destroy(LastSpawnedCar.Get());
    LastSpawnedCar = nullptr;
    toyCarsCardRenderer->Object().SetActive(false);
    localProductData = nullptr;
}

}  // namespace shopfloor
