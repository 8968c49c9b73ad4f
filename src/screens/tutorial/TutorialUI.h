#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "screens/tutorial/TutorialGoal.h"

#include <optional>

namespace screens {

/// Shows the tutorial: a welcome, a card with the current step, an arrow to whatever it is about, and a goodbye.
class TutorialUI : public engine::Component {
public:
    void WelcomeMessageStartButtonClick();
    void TutorialEndMessageContinueButtonClick();

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void CheckWelcomeMessage();
    engine::Routine Welcome();
    engine::Routine Goodbye();
    void OnTutorialCompleted();
    void StartNextQuest();
    void OpenTutorialEndMessage();
    void UpdateTutorialUI();
    void PlaceCard(const std::optional<TutorialGoal>& goal);
    bool IsBehindCard(const TutorialGoal& goal) const;
    void PointAt(std::optional<TutorialGoal> goal);
    void Dim(const std::optional<TutorialGoal>& goal);

    engine::Ref<engine::PanelMotion> welcomeMessageParent, tutorialEndMessageParent, questParent;
    engine::Ref<engine::Button> welcomeMessageStartButton, tutorialEndMessageContinueButton;
    engine::Ref<engine::Label> stepText, tutorialText, hintText, endText;
    engine::Ref<engine::SceneObject> tick;
    engine::Ref<engine::Element> arrow;
    engine::Ref<engine::PanelMotion> dim;  // with four parts round what stays light: below, above, left, right
    TutorialPathfinder pathfinder;
    const TutorialData* task = nullptr;  // that the card speaks of
    bool rests = false, saysGoodbye = false;
    bool atTill = false, isLow = false;  // the card stands at the bottom
    double placedAt = 0;                 // real time
    double stepSince = 0;                // real time
    double nextStepAt = -1;              // when the next card comes; below 0: it is there

    BOOST_DESCRIBE_CLASS(TutorialUI, (engine::Component),
                         (WelcomeMessageStartButtonClick, TutorialEndMessageContinueButtonClick), (),
                         (welcomeMessageParent, tutorialEndMessageParent, questParent, welcomeMessageStartButton,
                          tutorialEndMessageContinueButton, stepText, tutorialText, hintText, endText, tick, arrow,
                          dim))
};

}  // namespace screens
