#include "casino/roulette/SceneRoulette.h"

#include "casino/CasinoTable.h"
#include "casino/lastDollar.h"
#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(SceneRoulette)

void SceneRoulette::WhenCreated() {
    rollButton->onClick.Add(this, &SceneRoulette::OnButtonRoll);
    clearButton->onClick.Add(this, &SceneRoulette::OnButtonClear);
    undoButton->onClick.Add(this, &SceneRoulette::OnButtonUndo);
    rebetButton->onClick.Add(this, &SceneRoulette::OnButtonRebet);
    cloth->onClicked.Add(this, [this](BetSpace* space) { ApplyBet(*space, chips->GetSelectedValue()); });
    chips->onChosen.Add(this, [this] { sounds->SoundPlay(TableSound::Click); });
    ball->onDrop.Add(this, [this] {
        sounds->StopAuxiliar();
        sounds->SoundPlay(TableSound::Bounce);
    });
    wheel->onResult.Add(this, &SceneRoulette::SetResult);
}

void SceneRoulette::Open() {
    isOpen = true;
    cloth->Object().SetActive(true);
    sounds->MusicPlay();
    UpdateControls();
}

void SceneRoulette::Leave() {
    wheel->Finish();
    Tweens::Stop(*this);
    GoToOrigin();
    GameStarted = false;
    Balance += pool.Clear();
    isOpen = false;
    UpdateControls();
    cloth->Object().SetActive(false);
    sounds->MusicStop();
}

// Bets

bool SceneRoulette::ApplyBet(BetSpace& space, int dollars) {
    if (dollars <= 0 || !BetsEnabled()) return false;
    const int total = pool.Total() + dollars;
    if (!limits->AllowLimit(total) || !CanStake(total)) return false;
    sounds->SoundPlay(TableSound::Click);
    pool.Add(space, dollars);
    Balance -= dollars;
    UpdateControls();
    return true;
}

/// A pale chip lies where the next one would.
void SceneRoulette::LateFrame() {
    const BetSpace* place = cloth->Pointed();
    const int value = chips->GetSelectedValue();
    ghost->Object().SetActive(place && value > 0 && BetsEnabled());
    if (!ghost->Object().IsActive()) return;
    ghost->SetShape(ChipStack::ShapeOf(value));
    ghost->GetTransform().SetPosition(place->Top());
}

void SceneRoulette::OnButtonClear() {
    if (!BetsEnabled()) return;
    sounds->SoundPlay(TableSound::Click);
    Balance += pool.Clear();
    UpdateControls();
}

void SceneRoulette::OnButtonUndo() {
    if (!BetsEnabled()) return;
    sounds->SoundPlay(TableSound::Click);
    Balance += pool.Undo();
    UpdateControls();
}

void SceneRoulette::OnButtonRebet() {
    if (!pool.IsEmpty()) return;
    for (const BetFootprint& bet : pool.LastBets()) ApplyBet(*bet.betSpace, bet.value);
}

// The spin

void SceneRoulette::OnButtonRoll() {
    if (!BetsEnabled() || pool.IsEmpty()) return;
    if (!CanStake(pool.Total())) return OnButtonClear();  // a bill may have come since the chips were laid
    GameStarted = true;
    stake = pool.Total();
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(-Money(stake), true);
    sounds->SoundPlay(TableSound::Rolling);
    winSequence->HideResult();
    cloth->ShowWinner(-1);
    overTheWheel->SetActive(true);
    UpdateControls();
    wheel->Spin();
}

void SceneRoulette::SetResult(int result) {
    const int staked = std::exchange(stake, 0), won = pool.Resolve(result, wheel->Payout());
    if (auto* record = core::PlayerDatabase::Instance(); record && won > 0)
        record->UpdatePocketMoneyCount(Money(won), true);
    Balance += won;
    winSequence->ShowResult(result, won > staked ? won : 0);
    cloth->ShowWinner(result);
    core::GAFerrow::SendEvent(won > 0 ? "RulletWin" : "RulleLose");
    if (won > staked) sounds->SoundPlay(TableSound::Win);
    Need<CasinoTable>().ShowResult(won > 0 ? won : -staked, staked);
    UpdateControls();
    Tween::Call(*this, 0.45f, [this] { GoToOrigin(); });
    Tween::Call(*this, 2, [this] { EnableBets(); });
}

void SceneRoulette::EnableBets() {
    GameStarted = false;
    UpdateControls();
}

void SceneRoulette::GoToOrigin() { overTheWheel->SetActive(false); }

void SceneRoulette::UpdateControls() {
    const bool hasBets = !pool.IsEmpty(), canRepeat = BetsEnabled() && !hasBets && !pool.LastBets().empty();
    for (Button* button : {undoButton.Get(), clearButton.Get(), rollButton.Get()})
        button->SetInteractable(BetsEnabled() && hasBets);
    rebetButton->Object().SetActive(canRepeat);
    chips->EnableChips(BetsEnabled());
    const std::string total = FormatDollars(pool.Total());
    textBet->SetText(total);
    rollButton->SetText(hasBets ? Phrase::Entry("Casino/spinFor", {{"money", total}}) : Phrase::Entry("Casino/spin"));
    textBalance->SetText(Phrase::Entry("Casino/tableBalance", {{"count", FormatNumber(Balance)}}));
}

}  // namespace casino
