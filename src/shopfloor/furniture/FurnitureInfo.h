#pragma once

#include "core/catalogue/FurnitureData.h"
#include "core/effects/PoolableObject.h"

namespace shopfloor {

/// Which piece of the catalogue this furniture is.
class FurnitureInfo : public engine::Component, public core::IPoolObjectReset {
public:
    /// Unless data says so, the one that has its template. Null for what no catalogue has.
    const core::FurnitureScriptableObject* Asset() const;
    const core::FurnitureData* Furniture() const;
    void ResetWhenSendingPool() override;

private:
    engine::Ref<core::FurnitureScriptableObject> furnitureScriptableObject;

    BOOST_DESCRIBE_CLASS(FurnitureInfo, (engine::Component), (), (), (furnitureScriptableObject))
};

/// Nobody carries or places it any more, and it is shut: before it is used anew.
void ResetMovable(const engine::SceneObject& thing);

}  // namespace shopfloor
