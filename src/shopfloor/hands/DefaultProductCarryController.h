#pragma once

#include "engine/data/Template.h"
#include "shopfloor/hands/ProductCarry.h"

namespace shopfloor {

/// A product that is furniture once it is unpacked, such as a mat for the floor.
class OpenableProduct : public engine::Component {
public:
    /// In the player's hands, which are the place that holds it.
    void Open(PlaceableInteractInfoBase& hands);

private:
    engine::Ref<engine::Template> furniturePrefab;

    BOOST_DESCRIBE_CLASS(OpenableProduct, (engine::Component), (), (), (furniturePrefab))
};

/// All goods in the hands that are no boxes and no cars. Some can be unpacked.
class DefaultProductCarryController : public ProductCarry {
public:
    void OnUpdate() override;

private:
    BOOST_DESCRIBE_CLASS(DefaultProductCarryController, (ProductCarry), (), (), ())
};

}  // namespace shopfloor
