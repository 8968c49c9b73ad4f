#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/graphics/Model.h"

namespace shopfloor {

/// A toy car on its card, shown to somebody: in automats, on markets, on a race table. The template "cards/shown" has
/// one; it stands on its lower edge with its front to +z.
///
///     pack->SetupToyCarCard(car);
///     pack->SpawnCar(car);  // or later, when one that flies has arrived at carSpawnPoint
class ToyCarsCardProduct : public engine::Component {
public:
    engine::Ref<core::ProductScriptableObjects> localProductData;  // the car; none: nothing is shown
    engine::Ref<engine::Transform> carSpawnPoint;                  // where the car stands in the blister
    engine::Ref<engine::SceneObject> LastSpawnedCar;

    /// Another card, as the player painted it or as it came, with an empty blister.
    void SetupToyCarCard(core::ProductScriptableObjects& car);
    /// The car in it.
    void SpawnCar(core::ProductScriptableObjects& car);
    /// Takes both away.
    void ResetToyCar();

private:
    engine::Ref<engine::Model> toyCarsCardRenderer;  // card and blister

    BOOST_DESCRIBE_CLASS(ToyCarsCardProduct, (engine::Component), (localProductData, carSpawnPoint, ResetToyCar), (),
                         (toyCarsCardRenderer))
};

}  // namespace shopfloor
