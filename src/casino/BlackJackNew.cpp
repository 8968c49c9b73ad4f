#include "casino/BlackJackNew.h"

#include "casino/CasinoTable.h"
#include "casino/lastDollar.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "ui/MessageDisplayerUI.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(BlackJackNew)

namespace {

constexpr Vec3 faceDown{66.25f, 180, 0};
constexpr float flight = 0.6f, turning = 0.5f;  // seconds that a card needs

/// Once the bank draws no more.
BlackJackEnd EndOf(const BlackJackHand& player, const BlackJackHand& bank) {
    if (player.Total() > BlackJackHand::best) return BlackJackEnd::Lost;
    if (bank.Total() > BlackJackHand::best || bank.Total() < player.Total()) return BlackJackEnd::Won;
    return bank.Total() == player.Total() ? BlackJackEnd::Push : BlackJackEnd::Lost;
}

}  // namespace

void BlackJackNew::WhenStarted() {
    deckList = ShuffledPack();
    safeBlackJack->onPaid.Add(this, &BlackJackNew::Pay);
    limitText->SetText(Phrase::Entry("Casino/upTo", {{"max", FormatDollars(currentOrder)}}));
    SetTurn(Turn::Betting);
}

void BlackJackNew::SetTurn(Turn next) {
    turn = next;
    ShowButtons();
}

void BlackJackNew::ShowButtons() {
    gameButtons->SetActive(turn == Turn::Betting);
    bedButtons->SetActive(turn == Turn::Dealing || turn == Turn::Player);
    for (const Ref<Button>& button : {deal, cancel}) button->SetInteractable(currentBed > 0);
    deal->SetText(currentBed > 0 ? Phrase::Entry("Casino/dealFor", {{"money", FormatDollars(currentBed)}})
                                 : Phrase::Entry("Casino/deal"));
    for (const Ref<Button>& button : {hit, stand}) button->SetInteractable(turn == Turn::Player);
}

void BlackJackNew::WriteStake() { totalBidText->SetText(FormatDollars(currentBed)); }

void BlackJackNew::Pay(int sum) {
    owed -= sum;
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(sum), true);
}

// The stake

bool BlackJackNew::CanBet(const ChipCasino& chip, bool tellWhyNot) const {
    const int stake = currentBed + chip.chipValue;
    if (!table->IsOpen() || turn != Turn::Betting) return false;
    if (stake <= currentOrder) return CanStake(stake, tellWhyNot);
    if (tellWhyNot) ui::MessageDisplayerUI::Refuse("Casino/tooMuch");
    return false;
}

void BlackJackNew::ShowNext(const ChipCasino* chip) {
    ghost->Object().SetActive(chip);
    if (!chip) return;
    ghost->SetShape(chip->Shape(1));
    ghost->GetTransform().SetPosition(chip->Top());
}

void BlackJackNew::Bet(ChipCasino& chip) {
    if (!CanBet(chip, true)) return;
    currentBed += chip.chipValue;
    ShowButtons();
    safeBlackJack->PutDown(chip, [this] { WriteStake(); });
}

void BlackJackNew::BedCancel() {
    if (turn != Turn::Betting) return;
    currentBed = 0;
    WriteStake();
    safeBlackJack->TakeBack();
    ShowButtons();
}

// Cards

/// No hand gets two aces.
PlayingCard BlackJackNew::GetCard(const BlackJackHand& hand) {
    const PlayingCard card = Random::Pick(deckList);
    if (!card.IsAce() || !hand.HasAce()) return card;
    return *std::ranges::find_if_not(deckList, &PlayingCard::IsAce);
}

void BlackJackNew::GiveCard(Side& side, bool hidden) {
    const PlayingCard card = GetCard(side.hand);
    if (hidden) hideCard = card;
    side.hand.Add(card);

    const std::size_t last = side.places.size() - 1, index = side.cards.size();
    const Transform& place = *side.places[std::min(index, last)];
    const float beyond = index > last ? static_cast<float>(index - last) : 0;
    const Vec3 goal = place.PointToWorld(Vec3(0.03f, 0, 0.002f) * beyond);

    SceneObject& flying = World::Get().CreateInactive("Card", &GetTransform());
    flying.AddComponent<Model>().SetShape(Text("casino/card suit=", card.suit, " number=", card.number));
    flying.GetTransform().SetPositionAndRotation(cardBox->Position(), cardBox->Rotation());
    flying.SetActive(true);
    side.cards.emplace_back(&flying);
    Sound::PlayAt("casino/card", goal);
    ++cardFlowing;
    if (hidden) Tween::TurnLocal(flying.GetTransform(), faceDown, flight);
    else Tween::Turn(flying.GetTransform(), place.Rotation(), flight);
    Tween::Jump(flying.GetTransform(), goal, 0.12f, 1, flight).WhenDone(this, [this, &side, card, hidden] {
        --cardFlowing;
        if (!hidden) WriteBedText(side, card);
    });
}

void BlackJackNew::WriteBedText(Side& side, PlayingCard landed) {
    side.shown.Add(landed);
    side.bedTotalText->SetText(std::to_string(side.shown.Total()));
    side.bedInfo->SetActive(true);
}

void BlackJackNew::OpenHiddenCard() {
    Transform& card = banker.cards[1]->GetTransform();
    Sound::PlayAt("casino/card", card.Position());
    ++cardFlowing;
    Tween::Turn(card, banker.places[1]->Rotation(), turning);
    Tween::Jump(card, card.Position(), 0.15f, 1, turning).WhenDone(this, [this] {
        --cardFlowing;
        WriteBedText(banker, hideCard);
    });
}

// A hand

void BlackJackNew::BedDeal() {
    if (turn != Turn::Betting || currentBed == 0) return;
    if (!CanStake(currentBed)) return BedCancel();  // something was bought since
    Pay(-currentBed);
    SetTurn(Turn::Dealing);
    StartRoutine(Deal());
}

Routine BlackJackNew::Deal() {
    co_await Seconds(0.2f);
    for (const bool hidden : {false, true}) {
        GiveCard(player);
        co_await Seconds(chipFlipWaitDuration);
        GiveCard(banker, hidden);
        co_await Seconds(chipFlipWaitDuration);
    }
    co_await While([this] { return cardFlowing > 0; });
    const bool playerHasIt = player.hand.Total() == BlackJackHand::best,
               bankHasIt = banker.hand.Total() == BlackJackHand::best;
    if (!playerHasIt && !bankHasIt) {
        SetTurn(Turn::Player);
        co_return;
    }
    OpenHiddenCard();
    co_await While([this] { return cardFlowing > 0; });
    co_await Settle(playerHasIt && !bankHasIt ? BlackJackEnd::Natural : EndOf(player.hand, banker.hand));
}

void BlackJackNew::CardHit() {
    if (turn != Turn::Player) return;
    SetTurn(Turn::Dealing);
    StartRoutine(Hit());
}

Routine BlackJackNew::Hit() {
    GiveCard(player);
    co_await While([this] { return cardFlowing > 0; });
    if (player.hand.Total() > BlackJackHand::best) co_await Settle(BlackJackEnd::Lost);
    else SetTurn(Turn::Player);
}

void BlackJackNew::CardStand() {
    if (turn != Turn::Player) return;
    SetTurn(Turn::Bank);
    StartRoutine(EndTour());
}

Routine BlackJackNew::EndTour() {
    co_await Seconds(0.2f);
    OpenHiddenCard();
    co_await Seconds(1);
    while (banker.hand.Total() < std::min(player.hand.Total(), BlackJackHand::best)) {
        GiveCard(banker);
        co_await Seconds(1);
    }
    co_await Settle(EndOf(player.hand, banker.hand));
}

// What it brings

Routine BlackJackNew::Settle(BlackJackEnd end) {
    SetTurn(Turn::Bank);
    const int stake = currentBed;
    owed = stake * static_cast<int>(end);
    if (end == BlackJackEnd::Lost) {
        table->ShowResult(-stake, stake);
    } else {
        // A part at once; the rest are the chips on the table.
        const int atOnce = end == BlackJackEnd::Push ? stake : 2 * stake;
        Pay(atOnce);
        table->ShowResult(atOnce, stake);
        if (end == BlackJackEnd::Won) co_await safeBlackJack->PlayerAddBankerBed();
    }
    co_await safeBlackJack->FinishedStatus(end != BlackJackEnd::Lost);
    co_await AgainGameBedMenu();
}

Routine BlackJackNew::AgainGameBedMenu() {
    currentBed = 0;
    WriteStake();
    co_await Seconds(0.9f);  // for a last look at the cards
    for (Side* side : {&player, &banker}) {
        for (const Ref<SceneObject>& card : std::exchange(side->cards, {})) {
            Tween::Move(card->GetTransform(), cardBox->Position(), 0.25f).SetEase(Ease::InQuad);
            Destroy(card, 0.25f);
        }
        side->hand = side->shown = {};
        side->bedInfo->SetActive(false);
    }
    Sound::PlayAt("casino/card", cardBox->Position());
    co_await Seconds(0.25f);
    SetTurn(Turn::Betting);
}

}  // namespace casino
