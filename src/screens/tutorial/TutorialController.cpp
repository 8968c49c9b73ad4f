#include "screens/tutorial/TutorialController.h"

#include "core/GAFerrow.h"
#include "core/catalogue/ContainerManager.h"
#include "core/input/KeybindsUI.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"
#include "engine/input/Key.h"
#include "engine/text/Format.h"
#include "engine/time/Time.h"
#include "screens/tutorial/TutorialGoal.h"
#include "world/day/WorldManager.h"
#include "world/town/TownPlace.h"

#include <algorithm>

namespace screens {

using namespace engine;

REGISTER_ASSET(TutorialScriptableObject)
REGISTER_COMPONENT(TutorialController)

namespace {

/// What the smallest pack costs that can be ordered.
Money CheapestOrder() {
    float least = 1e9f;
    for (const auto& maker : core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList)
        if (maker->brandsData.brandSaveData()->isUnlocked)
            least = std::min(
                least,
                maker->brandsData.productsOwnedBrand->productsOwnedBrandList.front()->productData.GetPackPrice(false));
    return Money(least);
}

/// Where one goes again, it is done for the day.
std::string DoneName(const Errand& one) {
    return one.again && !one.place.empty() ? Text(one.text.key, " ", world::WorldManager::Instance()->totalDays)
                                           : one.text.key;
}

}  // namespace

const core::BrandsData* TutorialController::NextMaker() {
    for (const auto& maker : core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList)
        if (!maker->brandsData.brandSaveData()->isUnlocked) return &maker->brandsData;
    return nullptr;
}

Phrase TutorialController::Words(const TextEntry& entry) {
    Phrase words = entry;
    words.values = {{"map", KeyLabel(Key::M)}, {"run", core::KeyPhrase(Key::LeftShift)}};
    if (const core::BrandsData* next = NextMaker())
        words.values.insert(words.values.end(), {{"maker", next->name},
                                                 {"level", std::to_string(next->unlockLevel)},
                                                 {"money", FormatDollars(next->unlockPrice)}});
    return words;
}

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

const TutorialData* TutorialController::Task() const {
    const TutorialData* step = CurrentStep();
    if (isPenniless && step && step->requirementType == ui::PlayerTutorialActionType::ProductOrdered)
        return &tutorial->penniless;
    const bool hasTime = tutorialListHolder.tutorialStarted && (!step || step->leavesTime);
    return hasTime && errand && Time::realNow >= errandsFrom ? errand : step;
}

const world::TownPlace* TutorialController::PlaceOf(const TutorialData* task) const {
    for (const Errand& one : tutorial->errands)
        if (&one == task) return world::TownPlace::Find(one.place);
    return nullptr;
}

/// Whether there is something to do is looked up once a second.
void TutorialController::EachFrame() {
    if (Time::realNow < nextLook) return;
    nextLook = Time::realNow + 1;
    const auto* record = core::PlayerDatabase::Instance();
    isPenniless = CurrentStep() && record && record->money < CheapestOrder();
    // Who has been somewhere needn't be sent there.
    for (const Errand& one : tutorial->errands)
        if (const auto* place = PlaceOf(&one); place && (!one.again || Task() == &one) && place->IsPlayerNear())
            Finish(one);
    errand = nullptr;
    for (const Errand& one : tutorial->errands)
        if (CanBeDone(one)) errand = &one;
}

bool TutorialController::CanBeDone(const Errand& one) const {
    constexpr int lastDay = 3;
    const auto* clock = world::WorldManager::Instance();
    if (!clock || clock->dayStatus == world::WorldManager::DayStatus::DayEnd) return false;
    const float hour = static_cast<float>(clock->MinuteOfDay()) / 60;
    const int weekday = static_cast<int>(clock->currentDay());
    return clock->totalDays >= one.fromDay && clock->totalDays <= lastDay && hour >= one.from && hour < one.until &&
           (one.weekdays.empty() || std::ranges::count(one.weekdays, weekday) > 0) &&
           std::ranges::count(tutorialListHolder.errandsDone, DoneName(one)) == 0 &&
           (one.requirementType != ui::PlayerTutorialActionType::MakerBought || NextMaker()) &&
           (one.place.empty() || world::TownPlace::Find(one.place)) && TutorialPathfinder::HasTarget(one);
}

void TutorialController::Finish(const Errand& one) {
    std::vector<std::string>& done = tutorialListHolder.errandsDone;
    if (std::ranges::count(done, DoneName(one)) > 0) return;
    if (!one.again || !one.place.empty()) done.push_back(DoneName(one));
    if (Task() == &one) OnTutorialCompleted.Raise();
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
    for (const Errand& one : tutorial->errands)
        if (one.place.empty() && one.requirementType == action) Finish(one);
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
    constexpr double toRead = 25;  // seconds: what the new step says comes first
    errandsFrom = Time::realNow + toRead;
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
