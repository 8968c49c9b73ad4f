#pragma once

#include "engine/data/Template.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

/// On furniture: closing it packs it, and the player holds the package.
class PackFurniture : public Openable {
public:
    void Close(bool isPlayer) override;

private:
    void ActiveCardboard(int specialId);

    engine::Ref<engine::Template> boxPrefab;  // the package

    BOOST_DESCRIBE_CLASS(PackFurniture, (Openable), (), (), (boxPrefab))
};

/// Furniture is taken up as a package.
class FurnitureCarryable : public Carryable {
public:
    void Carry(CarryControllerBase& holder) override;

private:
    BOOST_DESCRIBE_CLASS(FurnitureCarryable, (Carryable), (), (), ())
};

}  // namespace shopfloor
