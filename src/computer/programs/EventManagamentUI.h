#pragma once

#include "engine/ui/ui.h"
#include "race/RaceEventsManager.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

class EventManagamentUI;

/// Leafs through the kinds of races. One that isn't earned yet tells how far the way is.
class SetFormatUI : public engine::Component {
public:
    void OpenUI();
    void CloseUI();

protected:
    void WhenCreated() override;

private:
    const race::EventFormatData& Shown() const;
    void UpdateFormatUI();
    void Leaf(int step);
    void SelectFormat();

    engine::Ref<engine::Label> formatName, costText, marketFeeText, pozitiveEffectText, negativeEffectText,
        remainingText;
    engine::Ref<engine::SceneObject> lockedTransform;
    engine::Ref<engine::Button> rightButton, leftButton, approveButton, cancelButton;
    int currentFormatIndex = 0;

    BOOST_DESCRIBE_CLASS(SetFormatUI, (engine::Component), (), (),
                         (formatName, costText, marketFeeText, pozitiveEffectText, negativeEffectText, remainingText,
                          lockedTransform, rightButton, leftButton, approveButton, cancelButton))
};

/// The race club on the computer: by which rules customers race, what they pay and what it costs.
class EventManagamentUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;
    void CloseUI() override;
    void UpdateUI();

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::Label> dayText, shopNameText, pozitiveEffectText, negativeEffectText, formatNameValueText,
        feeValueText, costText;
    engine::Ref<SetFormatUI> setFormatUI;
    engine::Ref<engine::Button> chooseFormat, confirmEvent, resetEvent;

    BOOST_DESCRIBE_CLASS(EventManagamentUI, (ui::ComputerWindowTab), (), (),
                         (dayText, shopNameText, pozitiveEffectText, negativeEffectText, formatNameValueText,
                          feeValueText, costText, setFormatUI, chooseFormat, confirmEvent, resetEvent))
};

}  // namespace computer
