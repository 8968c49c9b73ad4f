#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/base/Money.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/Surface.h"

namespace markets {

/// Higher or lower? Five numbers of eleven are drawn. Each right guess takes a tenth off the price; the first wrong one
/// ends the game, at the full price again.
class HagglingUI : public engine::Component {
public:
    void StartNewGame(const core::ProductData& car, engine::Money marketPrice);
    void Close() { Need<engine::PanelMotion>().Close(); }
    void MakeGuess(bool guessHigher);
    void GuessHigher() { MakeGuess(true); }
    void GuessLower() { MakeGuess(false); }

    engine::Money Price() const { return updatePrices; }

private:
    int DrawNumber();
    void EnableButtons(bool state);
    void UpdatePrices(engine::Money price);

    std::vector<engine::Ref<engine::Surface>> numberCards;  // each with a number and a picture of the car
    engine::Ref<engine::Label> resultText, pricesText;
    engine::Ref<engine::Button> buttonLower, buttonHigher;

    std::vector<int> numberHistory, availableNumbers;
    engine::Money fullPrice, updatePrices;  // of the car, and what it is offered for
    double guessableFrom = 0;               // Time::now

    BOOST_DESCRIBE_CLASS(HagglingUI, (engine::Component), (GuessHigher, GuessLower), (),
                         (numberCards, resultText, pricesText, buttonLower, buttonHigher))
};

}  // namespace markets
