#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/data/Template.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

/// On furniture: closing it packs it, and the player holds the package, or the product that it was unpacked from.
class PackFurniture : public Openable {
public:
    void Close(bool isPlayer) override;

private:
    void ActiveCardboard(int specialId);
    void CarryProduct();
    void Replaced();

    engine::Ref<engine::Template> boxPrefab;                // the package
    engine::Ref<core::ProductScriptableObjects> productSO;  // none: it goes into a package

    BOOST_DESCRIBE_CLASS(PackFurniture, (Openable), (), (), (boxPrefab, productSO))
};

/// Furniture is taken up as a package, unless it is in use.
class FurnitureCarryable : public Carryable {
public:
    bool CanCarry() const override;
    void Carry(CarryControllerBase& holder) override;

private:
    BOOST_DESCRIBE_CLASS(FurnitureCarryable, (Carryable), (), (), ())
};

}  // namespace shopfloor
