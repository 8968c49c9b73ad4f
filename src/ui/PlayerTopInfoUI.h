#pragma once

#include "engine/base/Money.h"
#include "ui/PlayerUIBehaviour.h"

#include <optional>

namespace ui {

/// The bar over the play view: money and gems at the start, level, clock and day at the end.
class PlayerTopInfoUI : public PlayerUIBehaviour {
public:
    /// "$12,000.00", but "$9000.00": only large sums are grouped.
    static std::string MoneyText(engine::Money money);
    static std::string GemsText(engine::Money gems);                  // "1.234.567"
    static std::string GetCurrentTimeByString(int hour, int minute);  // "09:30 am"; from 21:00 on the clock stands

    void OpenUI() { Object().SetActive(true); }
    void CloseUI() { Object().SetActive(false); }

    void OnAttachment() override;
    void OnInterfaceUpdate() override;

protected:
    void WhenDestroyed() override;

private:
    void Listen();
    void OnMoneyChanged(bool playSound, int amount);
    void UpdateLevelText();
    void UpdateDay();

    engine::Ref<engine::SceneObject> priceText, ferrowMoneyText, levelText, skillPointText, levelRing, timeText,
        dayText;
    int lastMinuts = -1;
    double moneyColoredUntil = -1;  // real time

    BOOST_DESCRIBE_CLASS(PlayerTopInfoUI, (PlayerUIBehaviour), (OpenUI, CloseUI), (),
                         (priceText, ferrowMoneyText, levelText, skillPointText, levelRing, timeText, dayText))
};

}  // namespace ui
