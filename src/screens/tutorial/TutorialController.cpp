#include "screens/tutorial/TutorialController.h"

#include "core/GAFerrow.h"
#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"

namespace screens {

using namespace engine;

REGISTER_ASSET(TutorialScriptableObject)
REGISTER_COMPONENT(TutorialController)

void TutorialController::WhenCreated() {
    Singleton::WhenCreated();
    ui::TutorialGuide::QuestTriggerEvent.AddWhileEnabled(this, &TutorialController::QuestQuestTrigger);
    customers::CashierController::AskForPayment.AddWhileEnabled(
        this, [this](std::optional<customers::CustomerMoneyType>& payment) {
            if (const TutorialData* step = CurrentStep(); step && step->payment) payment = step->payment;
        });
    ui::TutorialGuide::AskIfRunning.AddWhileEnabled(this, [this](bool& running) { running = !TutorialEnd(); });
}

const TutorialData* TutorialController::CurrentStep() const {
    if (!tutorialListHolder.tutorialStarted || TutorialEnd()) return nullptr;
    return &tutorial->steps[static_cast<std::size_t>(tutorialListHolder.tutorialindex)];
}

int TutorialController::Progress() const {
    const TutorialData* step = CurrentStep();
    const auto action = step ? static_cast<std::size_t>(step->requirementType) : 0;
    return step && action < tutorialListHolder.actions.size() ? tutorialListHolder.actions[action] : 0;
}

void TutorialController::StartTutorial() {
    tutorialListHolder.tutorialStarted = true;
    core::GAFerrow::SendEvent("StartedTutorial");
    StartNextTutorialEvent.Raise();
    CountSteps();
}

void TutorialController::EndTutorial() {
    tutorialListHolder.tutorialStarted = true;
    tutorialListHolder.tutorialindex = StepCount();
    OnTutorialEnd.Raise();
}

void TutorialController::QuestQuestTrigger(ui::PlayerTutorialActionType action) {
    if (TutorialEnd()) return;
    const auto place = static_cast<std::size_t>(action);
    if (tutorialListHolder.actions.size() <= place) tutorialListHolder.actions.resize(place + 1);
    ++tutorialListHolder.actions[place];
    CountSteps();
}

void TutorialController::CountSteps() {
    const TutorialData* step = CurrentStep();
    if (!step || Progress() < step->requirementCount) return;
    tutorialListHolder.actions[static_cast<std::size_t>(step->requirementType)] -= step->requirementCount;
    ++tutorialListHolder.tutorialindex;
    core::GAFerrow::SendEvent("Tutorial_CompleteTutorial: " + std::to_string(tutorialListHolder.tutorialindex));
    OnTutorialCompleted.Raise();
    if (TutorialEnd()) {
        core::GAFerrow::SendEvent("CompletedTutorial");
        OnTutorialEnd.Raise();
        return;
    }
    StartNextTutorialEvent.Raise();
    CountSteps();
}

}  // namespace screens
