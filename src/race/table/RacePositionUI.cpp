#include "race/table/RacePositionUI.h"

#include "collection/CarLook.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "race/table/CarController.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(RacePositionUI)

void RacePositionUI::OpenUI(const CarController& racing) {
    car = &racing;
    carPicture->SetPicture(collection::CarLook::FromTheSide(car->carDataSO->specialId));
    UpdateRankUI(1);
    Object().SetActive(true);
}

void RacePositionUI::LateFrame() {
    if (!car || !car->opponentCarController) return Object().SetActive(false);
    UpdateRankUI(car->opponentCarController->trackDistance > car->trackDistance ? 2 : 1);
}

void RacePositionUI::UpdateRankUI(int newRank) {
    if (std::exchange(rank, newRank) != newRank) rankText->SetEntry(Text("RaceTable/place", newRank));
}

}  // namespace race
