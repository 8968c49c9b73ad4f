#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/graphics/Model.h"
#include "engine/ui/Label.h"

namespace collection {

/// What a car can do in a race, on the strip below its pack.
class CarFigures : public engine::Component {
public:
    void Show(const core::ProductData& car);

private:
    engine::Ref<engine::Model> frame;  // round the pack, in the colour of its rarity; may be missing
    engine::Ref<engine::Label> speedText, handlingText, enduranceText;

    BOOST_DESCRIBE_CLASS(CarFigures, (engine::Component), (), (), (frame, speedText, handlingText, enduranceText))
};

}  // namespace collection
