#include "race/screens/BetTableUImanager.h"

#include "collection/CarLook.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Time.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableController.h"
#include "ui/MessageDisplayerUI.h"

#include <cmath>

namespace race {

using namespace engine;

REGISTER_COMPONENT(BetPerson)
REGISTER_COMPONENT(BetTableUImanager)

namespace {
constexpr float untilFast = 0.4f;  // seconds after which a held button goes on by itself
}

// One car

void BetPerson::SetPerson(const core::CarDataSO& car, float multiplier) {
    betOddsValue = std::nearbyint(multiplier * 100) / 100;
    icon->SetPicture(collection::CarLook::FromTheSide(car.specialId));
    carName->SetText(car.CarName());
    oddsValueText->SetText("X" + FormatNumber(betOddsValue, "0.##"));
    const auto show = [](Label& value, UiImage& bar, float of100) {
        value.SetText(FormatNumber(of100, "0.##"));
        bar.SetFill(of100 / 100);
    };
    show(*speed, *speedBar, car.originalSpeed);
    show(*handling, *handlingBar, car.handlingValue);
    show(*durability, *durabilityBar, car.durabilityValue);
    ClearBetValue();
}

void BetPerson::SetBetValue(int amount) {
    betValue = amount;
    betValueText->SetText(FormatDollars(amount));
    probabilityWin->SetText(FormatMoney(betOddsValue * static_cast<float>(amount)));
}

void BetPerson::ClearBetValue() {
    betValue = 0;
    betValueText->SetText("$0");
    probabilityWin->SetText("$");
}

void BetPerson::Change(int dollars) {
    constexpr int most = 50;
    const int changed = std::clamp(betValue + dollars, 0, most);
    if (changed == betValue) return;
    betTableUIManager->ClearOtherPerson(*this);
    SetBetValue(changed);
}

void BetPerson::WhenCreated() {
    // The click at the end of holding one changes nothing more.
    less->onClick.Add(this, [this] { Change(nextStep > untilFast ? 0 : -1); });
    more->onClick.Add(this, [this] { Change(nextStep > untilFast ? 0 : 1); });
}

void BetPerson::EachFrame() {
    const int way = more->IsPressed() - less->IsPressed();
    if (way == 0) {
        heldFor = 0;
        nextStep = untilFast;
        return;
    }
    for (heldFor += Time::realDelta; heldFor >= nextStep; nextStep += 0.06f) Change(way);
}

// The screen

std::pair<float, float> BetTableUImanager::CalculateBettingOdds(float speed1, float speed2) {
    const float sum = 1 / speed1 + 1 / speed2;
    return {std::clamp(speed1 * sum, 1.1f, 5.0f), std::clamp(speed2 * sum, 1.1f, 5.0f)};
}

void BetTableUImanager::Open(RaceTableController& betTable, core::CarDataSO& car1, core::CarDataSO& car2) {
    table = &betTable;
    table->betting = true;
    curentPlayer1 = &car1;
    curentPlayer2 = &car2;
    const auto [odds2, odds1] = CalculateBettingOdds(car1.originalSpeed, car2.originalSpeed);
    player1->SetPerson(car1, odds1);
    player2->SetPerson(car2, odds2);
    Need<PanelMotion>().Open();
    core::OpenScreens::Open(this, {.back = [this] {
                                if (table) table->betting = false;
                                Close();
                            }});
}

void BetTableUImanager::Close() {
    table = nullptr;
    Need<PanelMotion>().Close();
    core::OpenScreens::Close(this);
}

/// They may be sent home in the meantime.
void BetTableUImanager::EachFrame() {
    if (core::OpenScreens::IsOpen(this) && !(table && table->IsWaitingForBet())) Close();
}

void BetTableUImanager::ClearOtherPerson(const BetPerson& person) {
    (&person == player1.Get() ? player2 : player1)->ClearBetValue();
}

void BetTableUImanager::ApproveClick() {
    if (!table || !table->IsWaitingForBet()) return;
    const BetPerson& chosen = player1->betValue > 0 ? *player1 : *player2;
    if (chosen.betValue > 0 && !core::PlayerDatabase::Instance()->TryBuy(Money(chosen.betValue), true))
        return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    const Ref<RaceTableController> betTable = table;
    Close();
    betTable->StartBetRace(*curentPlayer1, *curentPlayer2,
                           {&chosen == player1.Get(), chosen.betValue, chosen.betOddsValue});
}

}  // namespace race
