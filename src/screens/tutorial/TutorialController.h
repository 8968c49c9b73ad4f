#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "customers/checkout/CustomerMoney.h"
#include "engine/data/Asset.h"
#include "engine/text/Texts.h"
#include "ui/TutorialGuide.h"

#include <optional>

namespace screens {

/// What the arrow of a step points to in the world.
enum class TutorialTarget { None, DeliveredBox, EmptyBoard, PriceTag, OpenSign, Till, FullBoard };
BOOST_DESCRIBE_ENUM(TutorialTarget, None, DeliveredBox, EmptyBoard, PriceTag, OpenSign, Till, FullBoard)

/// One thing to learn.
struct TutorialData {
    engine::TextEntry text, hint;  // the hint comes when nothing happens for a while
    ui::PlayerTutorialActionType requirementType = ui::PlayerTutorialActionType::ProductOrdered;
    int requirementCount = 1;
    std::vector<ui::HightLighterType> guide;  // controls on the way there; the last one in sight is pointed at
    TutorialTarget target = TutorialTarget::None;
    std::optional<customers::CustomerMoneyType> payment;  // how customers pay meanwhile; none: as they like

    BOOST_DESCRIBE_CLASS(TutorialData, (), (text, hint, requirementType, requirementCount, guide, target, payment), (),
                         ())
};

/// The steps in their order: data/assets/tutorial/steps.json.
class TutorialScriptableObject : public engine::Asset {
public:
    std::vector<TutorialData> steps;

private:
    BOOST_DESCRIBE_CLASS(TutorialScriptableObject, (engine::Asset), (steps), (), ())
};

/// How far the player has come.
struct TutorialSaveListHolder {
    int tutorialindex = 0;         // of the current step; as many as there are steps: the end
    bool tutorialStarted = false;  // the welcome is over
    std::vector<int> actions;      // done and not yet counted for a step, by type

    BOOST_DESCRIBE_CLASS(TutorialSaveListHolder, (), (tutorialindex, tutorialStarted, actions), (), ())
};

/// Leads a new player through the first day. What was done before its step came counts for it.
class TutorialController : public core::pinnacrest::Singleton<TutorialController>, public core::ISaveableComponent {
public:
    /// A step is done; then the next one begins, or the end.
    static inline engine::Event<> OnTutorialCompleted, StartNextTutorialEvent, OnTutorialEnd;

    TutorialSaveListHolder tutorialListHolder;

    bool TutorialEnd() const { return tutorialListHolder.tutorialindex >= StepCount(); }
    int StepCount() const { return static_cast<int>(tutorial->steps.size()); }
    /// Null before the welcome is over, and at the end.
    const TutorialData* CurrentStep() const;
    /// How often its action was done.
    int Progress() const;
    void StartTutorial();
    void EndTutorial();  // at once

    SaveList SaveMembers() override { return {tutorialListHolder}; }
    void LoadMembers(const SaveList& members) override { members.Read(tutorialListHolder); }

protected:
    void WhenCreated() override;

private:
    void QuestQuestTrigger(ui::PlayerTutorialActionType action);
    void CountSteps();

    engine::Ref<TutorialScriptableObject> tutorial;

    BOOST_DESCRIBE_CLASS(TutorialController, (engine::Component), (EndTutorial), (), (tutorial))
};

}  // namespace screens
