#include "screens/tutorial/TutorialController.h"

#include "computer/shop/ItemShopCartUI.h"
#include "core/GAFerrow.h"
#include "core/catalogue/ContainerManager.h"
#include "core/input/KeybindsUI.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/data/describe.h"
#include "engine/input/Key.h"
#include "engine/text/Format.h"
#include "engine/time/Time.h"
#include "screens/tutorial/Standing.h"
#include "screens/tutorial/TutorialGoal.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"
#include "world/town/TownPlace.h"

#include <algorithm>

namespace screens {

using namespace engine;

REGISTER_ASSET(TutorialScriptableObject)
REGISTER_COMPONENT(TutorialController)

namespace {

/// What the smallest pack costs that can be ordered, with its delivery.
Money CheapestOrder() {
    float least = 1e9f;
    for (const auto& maker : core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList)
        if (maker->brandsData.brandSaveData()->isUnlocked)
            least = std::min(
                least,
                maker->brandsData.productsOwnedBrand->productsOwnedBrandList.front()->productData.GetPackPrice(false));
    return Money(least + computer::ItemShopCartUI::CARGO_FEE);
}

/// Where one goes again, it is done for the day.
std::string DoneName(const Errand& one) {
    return one.again && !one.place.empty() ? Text(one.text.key, " ", world::WorldManager::Instance()->totalDays)
                                           : one.text.key;
}

/// From then on there is one errand each morning, in place of one for the hour.
bool AreFirstDaysOver() {
    constexpr int lastDay = 3;
    return world::WorldManager::Today() > lastDay;
}

/// By the sign at the door, which may have been turned back, or for the night. Who has chosen something still comes to
/// the till.
bool IsShopShut() {
    const auto* shop = shopfloor::LinnetController::Instance();
    return shop && (shop->marketOpenStatus == shopfloor::MarketOpenStatus::Close || world::WorldManager::IsDayOver()) &&
           !(shop->customerShopSpawner && shop->customerShopSpawner->HasAnyCustomersInTheShop());
}

bool IsItsTime(const Errand& one, float from) {
    const auto& clock = *world::WorldManager::Instance();
    const float hour = static_cast<float>(clock.MinuteOfDay()) / 60;
    return hour >= from && hour < one.until &&
           (one.weekdays.empty() || std::ranges::count(one.weekdays, static_cast<int>(clock.currentDay())) > 0);
}

}  // namespace

const core::BrandsData* TutorialController::NextMaker() {
    for (const auto& maker : core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList)
        if (!maker->brandsData.brandSaveData()->isUnlocked) return &maker->brandsData;
    return nullptr;
}

Phrase TutorialController::Words(const TextEntry& entry) {
    Phrase words = entry;
    words.values = {{"map", KeyLabel(Key::M)},
                    {"run", core::KeyPhrase(Key::LeftShift)},
                    {"book", KeyLabel(Key::H)},
                    {"tools", KeyLabel(Key::N)}};
    if (const business::Areas* floor = NextFloor())
        words.values.insert(words.values.end(), {{"floorLevel", std::to_string(floor->unlockLevel)},
                                                 {"floorPrice", FormatDollars(floor->unlockPrice)}});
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

bool TutorialController::HasTime() const {
    const TutorialData* step = CurrentStep();
    return tutorialListHolder.tutorialStarted && (!step || step->leavesTime);
}

const TutorialData* TutorialController::Task() const {
    using Action = ui::PlayerTutorialActionType;
    const TutorialData* step = CurrentStep();
    const auto stepFor = [&](Action action) {
        return &*std::ranges::find(tutorial->steps, action, &TutorialData::requirementType);
    };
    // Who can't pay for an order has to sell first, and nobody comes to the till of a shop that is shut.
    const bool hasToSell = isPenniless && step && step->requirementType == Action::ProductOrdered;
    if ((hasToSell || (step && step->target == TutorialTarget::Till)) && IsShopShut()) {
        if (world::WorldManager::IsDayOver()) return stepFor(Action::DailyReportOpened);
        return hasToSell ? &tutorial->penniless : stepFor(Action::StoreOpened);
    }
    if (hasToSell) return stepFor(Action::ProductsScanned);
    return HasTime() && errand && Time::realNow >= errandsFrom ? errand : step;
}

const world::TownPlace* TutorialController::PlaceOf(const TutorialData* task) const {
    for (const Errand& one : tutorial->errands)
        if (&one == task) return world::TownPlace::Find(one.place.empty() ? one.leadsTo : one.place);
    return nullptr;
}

/// Whether there is something to do is looked up once a second.
void TutorialController::EachFrame() {
    if (Time::realNow < nextLook) return;
    nextLook = Time::realNow + 1;
    const auto* record = core::PlayerDatabase::Instance();
    isPenniless = CurrentStep() && record && record->money < CheapestOrder();
    if (!world::WorldManager::Instance()) return;
    // Who has been somewhere needn't be sent there.
    for (const Errand& one : tutorial->errands)
        if (const auto* place = one.place.empty() ? nullptr : PlaceOf(&one);
            place && (!one.again || IsItsTime(one, one.from)) && place->IsPlayerNear())
            Finish(one);
    if (errand && !errand->again && StandingOf(errand->requirementType) == Standing::Done) Finish(*errand);
    const bool isNight = world::WorldManager::Instance()->dayStatus == world::WorldManager::DayStatus::DayEnd;
    errand = isNight || !HasTime() ? nullptr : AreFirstDaysOver() ? ErrandOfTheDay() : ErrandOfTheHour();
}

const Errand* TutorialController::ErrandOfTheHour() const {
    const Errand* last = nullptr;
    for (const Errand& one : tutorial->errands)
        if (CanBeDone(one)) last = &one;
    return last;
}

/// In the morning the one is chosen that came longest ago, or never.
const Errand* TutorialController::ErrandOfTheDay() {
    auto& [day, today, offered] = tutorialListHolder.mornings;
    if (const int now = world::WorldManager::Today(); day != now) {
        day = now;
        today.clear();
        for (const Errand& one : tutorial->errands)
            if (!one.again && StandingOf(one.requirementType) == Standing::Done) Finish(one);
        std::ptrdiff_t longest = -1;
        for (const Errand& one : tutorial->errands)
            if (const auto ago = std::ranges::find(offered, one.text.key) - offered.begin();
                ago > longest && CanBeDone(one))
                longest = ago, today = one.text.key;
        std::erase(offered, today);
        if (!today.empty()) offered.insert(offered.begin(), today);
    }
    const auto fits = [&](const Errand& one) { return one.text.key == today && CanBeDone(one); };
    const auto found = std::ranges::find_if(tutorial->errands, fits);
    return found == tutorial->errands.end() ? nullptr : &*found;
}

bool TutorialController::CanBeDone(const Errand& one) const {
    const auto& clock = *world::WorldManager::Instance();
    const bool isLater = AreFirstDaysOver();
    if (clock.totalDays < one.fromDay || IsDone(one) || !IsItsTime(one, isLater ? 0 : one.from) ||
        core::PlayerDatabase::Instance()->level < one.fromLevel ||
        (!one.place.empty() && !world::TownPlace::Find(one.place)) || !TutorialPathfinder::HasTarget(one))
        return false;
    const Standing standing = StandingOf(one.requirementType);
    return standing == Standing::Open || (standing == Standing::TooEarly && !isLater);
}

/// After the first days, once is enough everywhere.
bool TutorialController::IsDone(const Errand& one) const {
    return std::ranges::any_of(tutorialListHolder.errandsDone, [&](const std::string& name) {
        return AreFirstDaysOver() ? (name + " ").starts_with(one.text.key + " ") : name == DoneName(one);
    });
}

void TutorialController::Finish(const Errand& one) {
    if (IsDone(one)) return;
    if (!one.again || !one.place.empty()) tutorialListHolder.errandsDone.push_back(DoneName(one));
    const TutorialData* task = Task();
    if (!task || task->text.key != one.text.key) return;
    tutorialListHolder.mornings.today.clear();  // the next one comes tomorrow
    OnTutorialCompleted.Raise();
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
