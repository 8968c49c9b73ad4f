#include "markets/HagglingUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/UiImage.h"

#include <cmath>
#include <numeric>
#include <utility>

namespace markets {

using namespace engine;

REGISTER_COMPONENT(HagglingUI)

void HagglingUI::StartNewGame(const core::ProductData& car, Money marketPrice) {
    for (const auto& card : numberCards) {
        card->SetColor(Theme::GetColor("card"));
        card->GetComponentInChildren<UiImage>(true)->SetPicture(car.marketIcon);
        auto* number = card->GetComponentInChildren<Label>(true);
        number->SetText("?");
        number->SetColor(Theme::GetColor("inkFaint"));
    }
    availableNumbers.resize(11);
    std::iota(availableNumbers.begin(), availableNumbers.end(), 1);
    numberHistory.clear();
    DrawNumber();
    resultText->SetText(Phrase::Entry("Markets/guess"));
    Tweens::Stop(*this);  // the price may still be counting up for the pack before
    fullPrice = updatePrices = marketPrice;
    pricesText->SetText(FormatMoney(marketPrice));
    EnableButtons(true);
    Need<PanelMotion>().Open();
}

int HagglingUI::DrawNumber() {
    const auto drawn = availableNumbers.begin() + Random::Int(0, int(availableNumbers.size()));
    const int number = *drawn;
    availableNumbers.erase(drawn);
    auto& text = *numberCards[numberHistory.size()]->GetComponentInChildren<Label>(true);
    text.SetText(std::to_string(number));
    text.SetColor(Theme::GetColor("ink"));
    Tween::Scale(text.GetTransform(), Axis::X, 1, 0.18f).SetFrom(0);
    Sound::Play("casino/card");
    numberHistory.push_back(number);
    return number;
}

void HagglingUI::MakeGuess(bool guessHigher) {
    constexpr double look = 0.4;  // seconds; whoever clicks on sooner knows nothing of the new number
    if (!Time::Reached(std::exchange(guessableFrom, Time::now + look))) return;
    const int before = numberHistory.back(), now = DrawNumber();
    const bool isRight = guessHigher == (now > before);
    const bool isLast = numberHistory.size() == numberCards.size();
    resultText->SetText(isRight && isLast
                            ? Phrase::Entry("Markets/allRight")
                            : Phrase::Entry(isRight ? "Markets/right" : "Markets/wrong",
                                            {{"from", std::to_string(before)}, {"to", std::to_string(now)}}));
    Sound::Play(!isRight ? "till/refused" : isLast ? "casino/win" : "ui/confirm");
    if (!isRight) numberCards[numberHistory.size() - 1]->SetColor(Theme::GetColor("tomato"));
    if (!isRight || isLast) EnableButtons(false);
    // In whole cents, as it is shown.
    const auto rightGuesses = double(numberHistory.size() - 1);
    UpdatePrices(isRight ? Money(std::round(fullPrice.ToDouble() * std::pow(0.9, rightGuesses) * 100) / 100)
                         : fullPrice);
}

void HagglingUI::EnableButtons(bool state) {
    for (const auto& button : {buttonLower, buttonHigher}) button->SetInteractable(state);
}

void HagglingUI::UpdatePrices(Money price) {
    Tweens::Stop(*this);
    Tween::Count(*this, updatePrices.ToDouble(), price.ToDouble(), 0.4f, [this](double shown) {
        pricesText->SetText(FormatMoney(shown));
    }).SetEase(Ease::InOutSine);
    updatePrices = price;
}

}  // namespace markets
