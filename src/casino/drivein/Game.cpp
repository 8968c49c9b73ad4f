/*
 * Plays blackjack on a screen, with a stake that is laid in points and also paid from the player's
 * pocket. `phase` decides which buttons work: chips are laid while betting, GameStart takes the
 * money, and routines deal, draw and settle while the phase is Busy. `chips` is the stake on the
 * table, and `paid` the part of the pocket money that isn't settled yet. A hand ends in
 * ResultProcess, or at once in OnLeft; both settle it with Pay and clear the table with EndHand.
 */
#include "casino/drivein/Game.h"

#include "casino/lastDollar.h"
#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/sound/Sound.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "engine/ui/Canvas.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(Game)

namespace {

constexpr int firstPoints = 5000, consolation = 500;
constexpr int best = BlackJackHand::best;

void Pocket(int dollars, bool playSound) {
    if (auto* record = core::PlayerDatabase::Instance()) record->UpdatePocketMoneyCount(Money(dollars), playSound);
}

}  // namespace

void Game::WhenCreated() {
    CasinoTable::WhenCreated();
    btnDeal->onClick.Add(this, &Game::GameStart);
    btnCancel->onClick.Add(this, &Game::ClearChips);
    buttonHit->onClick.Add(this, &Game::Hit);
    buttonStand->onClick.Add(this, &Game::Stand);
    chipsPanel->onChip.Add(this, &Game::AddChips);
    chipsPanel->onPoint.Add(this, &Game::ShowNext);
    SetMoney(firstPoints);
}

void Game::OnSeated() {
    CasinoTable::OnSeated();
    auto& car = Need<Model>();
    car.SetMaterial(car.FindSlot("drive_in screen"), &Material::Get("casino/drive_in playing"));
    // The pocket may have shrunk since this stake was laid.
    if (chips > 0 && !CanStake(chips, false)) ClearChips();
    Enter(Phase::Betting);
}

/// Whoever leaves has drawn enough: the hand is played to its end, and paid.
void Game::OnLeft() {
    // A routine that still waits would otherwise go on dealing to a table that has been cleared.
    StopAllRoutines();
    // `paid` is 0 once Pay has run, so leaving while the result is still on show only clears the
    // table and doesn't pay twice.
    if (paid > 0) Pay(PlayOut());
    if (phase != Phase::Betting) EndHand();
    winPanel->Object().SetActive(false);
    auto& car = Need<Model>();
    car.SetMaterial(car.FindSlot("drive_in screen"), nullptr);
    CasinoTable::OnLeft();
}

// The stake

void Game::AddChips(int dollars) {
    // The pocket is charged only in GameStart, so it has to cover the whole stake here and not
    // just the new chip.
    if (phase != Phase::Betting || !IsOpen() || !CanStake(chips + dollars)) return;
    Sound::Play("casino/chips");
    SetMoney(money - dollars);
    SetStake(chips + dollars);

    const UiImage& tapped = chipsPanel->PictureOf(dollars);
    // `chips` includes the new chip already, so the two are equal only if the place was empty.
    if (chips == dollars) stakeFace->SetPicture(tapped.GetPicture());  // the first one
    const Element &from = Element::Of(tapped.Object()), &to = Element::Of(stakeFace->Object());
    // The distance on the screen is turned into units of the canvas, so the flying chip starts
    // over the tapped one and ends at zero, on the stake.
    const Vec2 way = (from.ScreenCenter() - to.ScreenCenter()) / to.GetCanvas()->PixelsPerUnit();
    flyFace->SetPicture(tapped.GetPicture());
    flyFace->SetAlpha(1);
    flyChip->Object().SetActive(true);
    Tweens::Stop(*flyChip);
    flyChip->SetLocalPosition({way, 0});
    Tween::MoveLocal(*flyChip, Vec3(0), 0.3f).WhenDone(this, [this] {
        stakeFace->SetPicture(flyFace->GetPicture());
        flyChip->Object().SetActive(false);
    });
}

void Game::ShowNext(int dollars) {
    // The pale preview is only for an empty place; after that flyChip serves the chips in flight.
    if (chips > 0) return;
    const bool shown = phase == Phase::Betting && dollars > 0 && CanStake(dollars, false);
    flyChip->Object().SetActive(shown);
    if (!shown) return;
    Tweens::Stop(*flyChip);
    flyChip->SetLocalPosition(Vec3(0));
    flyFace->SetPicture(chipsPanel->PictureOf(dollars).GetPicture());
    flyFace->SetAlpha(0.45f);
}

void Game::ClearChips() {
    if (phase != Phase::Betting) return;
    SetMoney(money + chips);
    SetStake(0);
}

void Game::SetStake(int dollars) {
    chips = dollars;
    stakeText->SetText(FormatDollars(chips));
    btnDeal->SetText(Phrase::Entry("Casino/dealFor", {{"money", FormatDollars(chips)}}));
    // After a hand the stake lies where FlyStake has sent it, so it is brought back here.
    Tweens::Stop(*stake);
    stake->SetLocalPosition(Vec3(0));
    stake->Object().SetActive(chips > 0);
    // Enter sets this as well, as stake and phase can each change without the other.
    betButtons->SetActive(phase == Phase::Betting && chips > 0);
}

void Game::FlyStake(float way) { Tween::MoveLocal(*stake, Axis::Y, way, 0.3f).SetEase(Ease::InSine); }

void Game::SetMoney(int points) {
    money = points;
    KeyValues::SetInt("Money", money);
    pointsText->SetText(Phrase::Entry("Casino/points", {{"count", FormatNumber(money)}}));
}

void Game::Enter(Phase next) {
    phase = next;
    betButtons->SetActive(phase == Phase::Betting && chips > 0);
    playButtons->SetActive(phase == Phase::PlayersTurn);
    chipsPanel->Show(phase == Phase::Betting);
    if (phase == Phase::Betting) chipsPanel->RefreshChips();
}

// A hand

void Game::GameStart() {
    if (phase != Phase::Betting || chips == 0) return;
    // The pocket may have changed since the chips were laid.
    if (!CanStake(chips)) return ClearChips();
    paid = chips;
    Pocket(-paid, true);
    Enter(Phase::Busy);
    StartRoutine(GameLoop());
}

Routine Game::GameLoop() {
    co_await Seconds{2};
    // Cards 0 and 1 go to the player, 2 and 3 to the banker, whose second one stays face down.
    for (int card = 0; card < 4; ++card) {
        (card < 2 ? playerSlot : bankerSlot)->AddCard(Draw(), card < 3);
        co_await Seconds{0.75f};
    }
    // The hidden card counts too, so a banker with 21 ends the hand before the player's turn.
    if (const auto outcome = CheckResult(false)) co_await ResultProcess(*outcome);
    else Enter(Phase::PlayersTurn);
}

void Game::Hit() {
    if (phase != Phase::PlayersTurn) return;
    Enter(Phase::Busy);
    StartRoutine(HitProcess());
}

Routine Game::HitProcess() {
    playerSlot->AddCard(Draw(), true);
    co_await Seconds{0.5f};
    // With 21 or more there is nothing left to choose. Above 21 BankerHits refuses at once, and
    // the result follows.
    if (playerSlot->GetPoint() >= best) co_await BankerProcess();
    else Enter(Phase::PlayersTurn);
}

void Game::Stand() {
    if (phase != Phase::PlayersTurn) return;
    Enter(Phase::Busy);
    StartRoutine(BankerProcess());
}

Routine Game::BankerProcess() {
    bankerSlot->FlipAll();
    while (BankerHits()) {
        co_await Seconds{0.5f};
        bankerSlot->AddCard(Draw(), true);
        co_await Seconds{0.5f};
    }
    // A final check has an outcome for every pair of totals, so it can be read without asking.
    co_await ResultProcess(*CheckResult(true));
}

PlayingCard Game::Draw() {
    if (pack.empty()) pack = ShuffledPack();
    const PlayingCard card = pack.back();
    pack.pop_back();
    return card;
}

bool Game::BankerHits() const {
    const int banker = bankerSlot->GetPoint(), player = playerSlot->GetPoint();
    // The banker stops when ahead: 16 against 15 stands, 16 against 16 draws.
    if (banker >= best || banker > player || player > best) return false;
    // When not ahead, 17 draws in seven of ten cases, 18 and 19 in one of twenty, and 20 never.
    const float chance = banker <= 16 ? 1 : banker == 17 ? 0.7f : banker < 20 ? 0.05f : 0;
    return Random::Float() < chance;
}

std::optional<Game::Outcome> Game::CheckResult(bool final) const {
    const int banker = bankerSlot->GetPoint(), player = playerSlot->GetPoint();
    // The order matters: 21 comes first, then the player's bust before the banker's. Until the
    // final check only these decide, so 20 against 18 is still open.
    if (banker == best && player == best) return Outcome{RESULT::NONE, 0};
    if (banker == best) return Outcome{RESULT::BANKER_WIN, banker};
    if (player == best) return Outcome{RESULT::PLAYER_WIN, player};
    if (player > best) return Outcome{RESULT::BANKER_WIN, banker};
    if (banker > best) return Outcome{RESULT::PLAYER_WIN, player};
    if (!final) return {};
    if (banker == player) return Outcome{RESULT::NONE, 0};
    return banker > player ? Outcome{RESULT::BANKER_WIN, banker} : Outcome{RESULT::PLAYER_WIN, player};
}

/// The rest of the hand at once: what is missing of the deal, and the banker's cards.
Game::Outcome Game::PlayOut() {
    // Whoever leaves before the deal is over may have no cards yet, so both hands are filled up to
    // two.
    for (CardsSlot* hand : {playerSlot.Get(), bankerSlot.Get()})
        while (hand->Count() < 2) hand->AddCard(Draw(), true);
    const bool isDealt = playerSlot->Count() == 2 && bankerSlot->Count() == 2;
    // Only a fresh deal may end here, as in GameLoop. After a hit the banker draws first, as in
    // BankerProcess, even against 21.
    if (const auto outcome = CheckResult(false); outcome && isDealt) return *outcome;
    while (BankerHits()) bankerSlot->AddCard(Draw(), true);
    return *CheckResult(true);
}

Routine Game::ResultProcess(Outcome outcome) {
    bankerSlot->FlipAll();
    co_await Seconds{1};
    // Paid before the stake flies off, so leaving during the next two seconds costs nothing.
    const int back = Pay(outcome);
    FlyStake(back > 0 ? -500 : 500);
    co_await Seconds{2};
    EndHand();
}

/// What the player gets back.
int Game::Pay(Outcome outcome) {
    // Emptied as it is read, which is how OnLeft knows that the hand is settled.
    const int bet = std::exchange(paid, 0);
    if (outcome.result == RESULT::NONE) {
        SetMoney(money + bet);
        Pocket(bet, false);
        return bet;
    }
    const bool won = outcome.result == RESULT::PLAYER_WIN, blackjack = outcome.point == best;
    // A stake of 50 brings back 100, or 150 with 21, however many cards made it. Halves are
    // dropped before doubling: 25 with 21 gives 2 * 37 = 74.
    const int back = !won ? 0 : 2 * (blackjack ? bet * 3 / 2 : bet);
    core::GAFerrow::SendEvent(won ? "BlackJackWin" : "BlackJackLose");
    if (won) {
        SetMoney(money + bet + back);
        Pocket(back, true);
        ShowWin("+" + FormatDollars(back), blackjack);
    }
    ShowResult(won ? back : -bet, bet);
    return back;
}

void Game::ShowWin(Phrase text, bool blackjack) {
    winMoney->SetText(std::move(text));
    winBJ->SetActive(blackjack);
    winPanel->Open();
    // The timer of an earlier message would close this one early.
    Tweens::Stop(*this);
    Tween::Call(*this, 1.5f, [this] { winPanel->Close(); });
}

/// The table is cleared, and the same stake lies there again if it can be paid.
void Game::EndHand() {
    playerSlot->RemoveAll();
    bankerSlot->RemoveAll();
    pack.clear();
    // Asked before the stake is laid again: whoever has 200 left and stakes 200 is at 0 too, but
    // not out of points.
    if (money == 0) {
        SetMoney(consolation);
        ShowWin(Phrase::Entry("Casino/points", {{"count", "+" + FormatNumber(consolation)}}), false);
    }
    // `chips` still holds the old stake, as Pay empties only `paid`.
    const int again = money >= chips && CanStake(chips, false) ? chips : 0;
    SetMoney(money - again);
    SetStake(again);
    Enter(Phase::Betting);
}

}  // namespace casino
