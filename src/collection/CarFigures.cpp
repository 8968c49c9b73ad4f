#include "collection/CarFigures.h"

#include "core/catalogue/CarDataSO.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"

namespace collection {

REGISTER_COMPONENT(CarFigures)

void CarFigures::Show(const core::ProductData& product) {
    const core::CarDataSO& car = *product.carDataSO;
    if (frame) frame->SetShape(engine::Text("cards/frame i=", int(product.rarityValue)));
    speedText->SetText(std::to_string(int(car.originalSpeed)));
    handlingText->SetText(std::to_string(int(car.handlingValue)));
    enduranceText->SetText(std::to_string(int(car.durabilityValue)));
}

}  // namespace collection
