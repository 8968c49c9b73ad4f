#pragma once

#include "engine/time/Routine.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace shopfloor {

/// A mega box before the player's eyes, out of which boxes of cars jump.
class MegaBoxProduct : public engine::Component {
public:
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> products;  // the boxes, in the air

    /// Ends when all are out. Who called takes them.
    engine::Routine SpawnProduct(engine::Ref<core::ProductScriptableObjects> inside);

private:
    engine::Ref<engine::Transform> productBoxParent;  // each of its children takes one box along

    BOOST_DESCRIBE_CLASS(MegaBoxProduct, (engine::Component), (), (), (productBoxParent))
};

}  // namespace shopfloor
