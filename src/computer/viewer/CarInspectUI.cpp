#include "computer/viewer/CarInspectUI.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace computer {

REGISTER_COMPONENT(CarInspectUI)

void CarInspectUI::OpenUI(core::ProductScriptableObjects& car) {
    Setup(car);
    qualityIcon->SetText(engine::Phrase::Entry("InterfaceParts/" + qualityIcon->Rarity()));
    engine::Tween::Count(*this, 0.0f, 1, 0.5f, [this](float share) { ShowFigures(share); });
}

}  // namespace computer
