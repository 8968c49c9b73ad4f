#pragma once

#include "engine/base/Money.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressRing.h"
#include "engine/ui/UiImage.h"
#include "player/PlayerUIBehaviour.h"

#include <optional>

namespace screens {

/// The bar over the play view: money and gems at the start, level, clock and day at the end.
class PlayerTopInfoUI : public player::PlayerUIBehaviour {
public:
    /// While the player is busy with boxes, tables and the like, how many may be opened isn't shown.
    void DisableBoxCountUI();
    void ActiveBoxCountUI();
    /// The end of the bar makes room in the same way, for screens that have their buttons there.
    void DisableRightUpButtons();
    void ActiveRightUpButtons();
    void OpenUI() { Object().SetActive(true); }
    void CloseUI() { Object().SetActive(false); }

    void OnAttachment() override;
    void OnInterfaceUpdate() override;

protected:
    void WhenDestroyed() override;

private:
    void Listen();
    void OnMoneyChanged(bool playSound, int amount);
    void OnFerrowMoneyChanged(bool playSound, int amount);
    void AddedNewSkillPoint(int value);
    void ShowSkillPointAnimaation(int value);
    void UpdateLevelText();
    void ShowSkillPoint(int value);
    void UpdateDay();
    void UpdateSeasonUI();

    engine::Ref<engine::Label> priceText, ferrowMoneyText, levelText, skillPointText, timeText, dayText, currentDayText;
    engine::Ref<engine::ProgressRing> levelRing;
    engine::Ref<engine::UiImage> seasonTypeIconImage;
    engine::Ref<engine::Group> openableBoxCountInfoUIParent, rightUpButtonsParent;
    std::vector<engine::Ref<engine::SceneObject>> addedSkillPointAnimTexts;  // used in turn
    std::size_t currentAnimTextIndex = 0;
    int lastSkillPoint = 0;  // as it is written now
    int lastMinuts = -1;

    BOOST_DESCRIBE_CLASS(
        PlayerTopInfoUI, (player::PlayerUIBehaviour),
        (OpenUI, CloseUI, DisableBoxCountUI, ActiveBoxCountUI, DisableRightUpButtons, ActiveRightUpButtons), (),
        (priceText, ferrowMoneyText, levelText, skillPointText, levelRing, timeText, dayText, currentDayText,
         openableBoxCountInfoUIParent, rightUpButtonsParent, addedSkillPointAnimTexts, seasonTypeIconImage))
};

}  // namespace screens
