#pragma once

#include "core/Singletons.h"
#include "core/catalogue/BrandsData.h"
#include "core/saves/ISaveableComponent.h"
#include "customers/checkout/CustomerMoney.h"
#include "engine/data/Asset.h"
#include "engine/text/Texts.h"
#include "engine/ui/Phrase.h"
#include "ui/TutorialGuide.h"

#include <optional>

namespace world {
class TownPlace;
}

namespace screens {

/// What the arrow of a step points to in the world.
enum class TutorialTarget {
    None,
    DeliveredBox,
    EmptyBoard,
    PriceTag,
    OpenSign,
    Till,
    FullBoard,
    EmptyStand,
    SkillCards,
    RaceTable
};
BOOST_DESCRIBE_ENUM(TutorialTarget, None, DeliveredBox, EmptyBoard, PriceTag, OpenSign, Till, FullBoard, EmptyStand,
                    SkillCards, RaceTable)

/// One thing to learn.
struct TutorialData {
    engine::TextEntry text, hint;  // the hint comes when nothing happens for a while
    ui::PlayerTutorialActionType requirementType = ui::PlayerTutorialActionType::ProductOrdered;
    int requirementCount = 1;
    std::vector<ui::HightLighterType> guide;  // controls on the way there; the last one in sight is pointed at
    TutorialTarget target = TutorialTarget::None;
    std::optional<customers::CustomerMoneyType> payment;  // how customers pay meanwhile; none: as they like
    bool leavesTime = false;                              // for errands, until it is done

    BOOST_DESCRIBE_CLASS(TutorialData, (),
                         (text, hint, requirementType, requirementCount, guide, target, payment, leavesTime), (), ())
};

/// Something to do when nothing has to be done: in the first days the town is new, and the till isn't all of it.
struct Errand : TutorialData {
    std::string place;           // a TownPlace; then being there is all
    std::string leadsTo;         // one where there is something to do
    int fromDay = 0;             // of the world clock
    int fromLevel = 0;           // of the player
    float from = 0, until = 24;  // the hours for it; after the first days it comes in the morning
    std::vector<int> weekdays;   // 0: Monday; none: each
    bool again = false;          // done once, it is offered again; a place only in the first days, on the next one

    BOOST_DESCRIBE_CLASS(Errand, (TutorialData), (place, leadsTo, fromDay, fromLevel, from, until, weekdays, again), (),
                         ())
};

/// The steps in their order, and what there is to do beside them: data/assets/tutorial/steps.json.
class TutorialScriptableObject : public engine::Asset {
public:
    std::vector<TutorialData> steps;
    TutorialData penniless;       // in place of an order that the player can't pay, while the shop is shut
    std::vector<Errand> errands;  // the last one that can be done now is offered; after the first days see Mornings

private:
    BOOST_DESCRIBE_CLASS(TutorialScriptableObject, (engine::Asset), (steps, penniless, errands), (), ())
};

/// After the first days each morning brings one errand: of those that can be done, the first that never came. When all
/// have come, those that weren't done come again.
struct Mornings {
    int day = 0;                       // the last one; 0 in the first days
    std::string today;                 // by the key of its text; none: it is done, or nothing is left
    std::vector<std::string> offered;  // all that came, the last one first

    BOOST_DESCRIBE_CLASS(Mornings, (), (day, today, offered), (), ())
};

/// How far the player has come.
struct TutorialSaveListHolder {
    int tutorialindex = 0;                 // of the current step; as many as there are steps: the end
    bool tutorialStarted = false;          // the welcome is over
    std::vector<int> actions;              // done and not yet counted for a step, by type
    std::vector<std::string> errandsDone;  // by the keys of their texts, and the day if they come again
    Mornings mornings;

    BOOST_DESCRIBE_CLASS(TutorialSaveListHolder, (), (tutorialindex, tutorialStarted, actions, errandsDone, mornings),
                         (), ())
};

/// Leads a new player through the first day. What was done before its step came counts for it.
class TutorialController : public core::pinnacrest::Singleton<TutorialController>, public core::ISaveableComponent {
public:
    /// A step or an errand is done; then the next one begins, or the end.
    static inline engine::Event<> OnTutorialCompleted, StartNextTutorialEvent, OnTutorialEnd;

    TutorialSaveListHolder tutorialListHolder;

    bool TutorialEnd() const { return tutorialListHolder.tutorialindex >= StepCount(); }
    int StepCount() const { return static_cast<int>(tutorial->steps.size()); }
    /// Null before the welcome is over, and at the end.
    const TutorialData* CurrentStep() const;
    /// How often its action was done.
    int Progress() const;
    /// Nothing has to be done just now.
    bool HasTime() const;
    /// What the player could do now: the step, or an errand when there is time for one. Null when there is neither.
    const TutorialData* Task() const;
    /// Where the task leads to; null when it is an errand without a place, or no errand.
    const world::TownPlace* PlaceOf(const TutorialData* task) const;
    /// The maker to buy next; null when the player has all of them.
    static const core::BrandsData* NextMaker();
    /// A text that may name that one: {maker}, {level}, {money}.
    static engine::Phrase Words(const engine::TextEntry& entry);
    void StartTutorial();
    void EndTutorial();  // at once

    SaveList SaveMembers() override { return {tutorialListHolder}; }
    void LoadMembers(const SaveList& members) override { members.Read(tutorialListHolder); }

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void QuestQuestTrigger(ui::PlayerTutorialActionType action);
    void CountSteps();
    const Errand* ErrandOfTheHour() const;  // in the first days
    const Errand* ErrandOfTheDay();         // from then on
    bool CanBeDone(const Errand& errand) const;
    bool IsDone(const Errand& errand) const;
    void Finish(const Errand& errand);

    engine::Ref<TutorialScriptableObject> tutorial;
    const Errand* errand = nullptr;
    bool isPenniless = false;
    double nextLook = 0, errandsFrom = 0;  // real time

    BOOST_DESCRIBE_CLASS(TutorialController, (engine::Component), (EndTutorial), (), (tutorial))
};

}  // namespace screens
