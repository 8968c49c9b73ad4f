#pragma once

#include "core/PoolableObject.h"
#include "core/catalogue/FurnitureData.h"

namespace shopfloor {

/// Which piece of the catalogue this furniture is. Unless data says so, the one that has its template.
class FurnitureInfo : public engine::Component, public core::IPoolObjectReset {
public:
    engine::Ref<core::FurnitureScriptableObject> furnitureScriptableObject;

    void ResetWhenSendingPool() override;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(FurnitureInfo, (engine::Component), (furnitureScriptableObject), (), ())
};

/// Nobody carries or places it any more, and it is shut: before it is used anew.
void ResetMovable(const engine::SceneObject& thing);

}  // namespace shopfloor
