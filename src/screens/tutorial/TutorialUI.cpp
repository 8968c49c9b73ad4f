#include "screens/tutorial/TutorialUI.h"

#include "casino/CasinoTable.h"
#include "collection/opening/StageCamera.h"
#include "core/input/OpenScreens.h"
#include "customers/checkout/CashierPlayer.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "player/Player.h"
#include "race/table/RaceTableInteract.h"
#include "screens/DailyReportUI.h"
#include "survival/firearms/ScopeUI.h"
#include "survival/items/InventoryInspectManager.h"
#include "world/day/WorldManager.h"
#include "world/town/NavigationMap.h"

namespace screens {

using namespace engine;
using collection::StageCamera;

REGISTER_COMPONENT(TutorialUI)

namespace {

constexpr float untilWelcome = 0.5f;  // seconds, all of these
constexpr float untilNextCard = 2;
constexpr float untilHint = 30;
constexpr float toPoint = 60;  // that long an errand for the whole day points to its goal
constexpr float toRead = 20;   // a card stays at least that long, unless it is done

}  // namespace

void TutorialUI::WhenCreated() {
    player::Player::PlayerStartMethodCompleted.AddWhileEnabled(this, &TutorialUI::CheckWelcomeMessage);
    TutorialController::OnTutorialCompleted.AddWhileEnabled(this, &TutorialUI::OnTutorialCompleted);
    TutorialController::StartNextTutorialEvent.AddWhileEnabled(this, &TutorialUI::StartNextQuest);
    TutorialController::OnTutorialEnd.AddWhileEnabled(this, &TutorialUI::OpenTutorialEndMessage);
    ui::TutorialGuide::QuestTriggerEvent.AddWhileEnabled(this, [this](ui::PlayerTutorialActionType action) {
        // The sign at the door may stand in for the step that is due.
        const bool isSign =
            action == ui::PlayerTutorialActionType::StoreOpened && task && task->requirementType == action;
        if (isSign && task != TutorialController::Instance()->CurrentStep() && !tick->IsActive()) OnTutorialCompleted();
    });
    // Nothing lies over a stage, or over a race.
    race::RaceTableInteract::OnPlayerSits.AddWhileEnabled(this, [this](bool sits) { rests = sits; });
    StageCamera::onLook.AddWhileEnabled(this, [this](bool on) { rests = on; });
    welcomeMessageStartButton->onClick.Add(this, &TutorialUI::WelcomeMessageStartButtonClick);
    tutorialEndMessageContinueButton->onClick.Add(this, &TutorialUI::TutorialEndMessageContinueButtonClick);
}

// Welcome and goodbye

void TutorialUI::CheckWelcomeMessage() {
    const auto* tutorial = TutorialController::Instance();
    if (!tutorial) return;
    if (!tutorial->tutorialListHolder.tutorialStarted) StartRoutine(Welcome());
    else if (tutorial->CurrentStep()) nextStepAt = Time::realNow;
}

Routine TutorialUI::Welcome() {
    co_await RealSeconds{untilWelcome};
    const auto isFree = [] { return !core::OpenScreens::Any(); };
    co_await Until(isFree);
    welcomeMessageParent->Open();
    core::OpenScreens::Open(&*welcomeMessageParent, {.back = [this] { WelcomeMessageStartButtonClick(); }});
}

void TutorialUI::WelcomeMessageStartButtonClick() {
    if (!core::OpenScreens::IsOpen(&*welcomeMessageParent)) return;
    core::OpenScreens::Close(&*welcomeMessageParent);
    welcomeMessageParent->Close();
    TutorialController::Instance()->StartTutorial();
    nextStepAt = Time::realNow + 0.45;
}

void TutorialUI::OpenTutorialEndMessage() {
    nextStepAt = -1;
    saysGoodbye = true;
    StartRoutine(Goodbye());
}

/// In the morning: the evening's report is still open when the last step is done.
Routine TutorialUI::Goodbye() {
    co_await Until([] { return !core::OpenScreens::Any(); });
    endText->SetText(
        TutorialController::Words({"ShopTutorial", TutorialController::NextMaker() ? "endText" : "endTextAllMakers"}));
    tutorialEndMessageParent->Open();
    core::OpenScreens::Open(&*tutorialEndMessageParent, {.back = [this] { TutorialEndMessageContinueButtonClick(); }});
}

void TutorialUI::TutorialEndMessageContinueButtonClick() {
    if (!core::OpenScreens::IsOpen(&*tutorialEndMessageParent)) return;
    core::OpenScreens::Close(&*tutorialEndMessageParent);
    tutorialEndMessageParent->Close();
    questParent->Close();
    task = nullptr;
    saysGoodbye = false;
}

// The card

void TutorialUI::OnTutorialCompleted() {
    tick->SetActive(true);
    Sound::Play("ui/tutorial_step");
    StartNextQuest();
}

void TutorialUI::StartNextQuest() { nextStepAt = Time::realNow + untilNextCard; }

void TutorialUI::UpdateTutorialUI() {
    const TutorialController& tutorial = *TutorialController::Instance();
    task = tutorial.Task();
    if (auto* map = World::Get().FindFirst<world::NavigationMap>(true)) map->Suggest(tutorial.PlaceOf(task));
    if (!task) return questParent->Close();
    if (task == tutorial.CurrentStep())
        stepText->SetText(std::to_string(tutorial.tutorialListHolder.tutorialindex) + "/" +
                          std::to_string(tutorial.StepCount()));
    else stepText->SetEntry("ShopTutorial/idea");
    tutorialText->SetText(TutorialController::Words(task->text));
    hintText->SetText(TutorialController::Words(task->hint));
    hintText->Object().SetActive(false);
    tick->SetActive(false);
    stepSince = Time::realNow;
    questParent->Open();
    Sound::Play("ui/message");
}

void TutorialUI::EachFrame() {
    const auto* tutorial = TutorialController::Instance();
    const TutorialData* next = tutorial ? tutorial->Task() : nullptr;
    const bool isShopShut = next && next->target == TutorialTarget::OpenSign;  // nobody should wait at its till
    const bool mayChange = tick->IsActive() || !task || Time::realNow > stepSince + toRead || isShopShut ||
                           world::WorldManager::IsDayOver();
    if (nextStepAt < 0 && tutorial && next != task && mayChange && !saysGoodbye) StartNextQuest();
    // At a casino table and through a telescope there are other things to look at, and the backpack and the day's
    // report would lie over most of it.
    const auto* pockets = player::Player::Module<survival::InventoryInspectManager>();
    const auto* report = DailyReportUI::Instance();
    const bool isAway = dynamic_cast<const casino::CasinoTable*>(core::OpenScreens::Topmost()) ||
                        (pockets && pockets->IsInspecting()) || survival::ScopeUI::IsShown() ||
                        (report && report->IsOpen());
    // Behind a screen nobody would see that an errand is ticked off.
    if (nextStepAt >= 0 && tutorial && tutorial->HasTime() && (isAway || Need<Group>().Alpha() == 0)) StartNextQuest();
    if (nextStepAt >= 0 && Time::realNow >= nextStepAt) {
        nextStepAt = -1;
        UpdateTutorialUI();
    }
    const bool shown = task && questParent->Object().IsActive() && nextStepAt < 0;
    if (shown && !hintText->Object().IsActive() && Time::realNow > stepSince + untilHint)
        hintText->Object().SetActive(true);
    const bool points =
        shown && (tutorial->tutorialListHolder.mornings.day == 0 || Time::realNow < stepSince + toPoint);
    const std::optional<TutorialGoal> goal = points ? pathfinder.Find(*task) : std::nullopt;
    if (auto* card = questParent->GetComponent<Group>(); card && (card->Alpha() == 0) != isAway)
        card->SetAlpha(isAway ? 0 : 1);
    PlaceCard(goal);
    // Whoever only looks for an idea sees the rest as well.
    Dim(task && task == tutorial->CurrentStep() ? goal : std::nullopt);
    PointAt(goal);
    // It gives way, too, to a screen that fills the view and has nothing for this step.
    const bool isElsewhere = !goal && !atTill && core::OpenScreens::ShownHud() == core::Hud::None;
    auto& all = Need<Group>();
    all.SetAlpha(!rests && !isElsewhere);
    all.blocksPointer = !rests && !isElsewhere;
}

/// Below the top bar; at the bottom where it would hide what it speaks of, and at the till, whose screen is up there.
void TutorialUI::PlaceCard(const std::optional<TutorialGoal>& goal) {
    constexpr double rest = 0.8;  // seconds: it doesn't jump with every look round
    const auto* cashier = player::Player::Module<customers::CashierPlayer>();
    const bool wasAtTill = std::exchange(atTill, core::OpenScreens::IsOpen(cashier));
    const bool low = atTill || (goal && IsBehindCard(*goal));
    if (atTill == wasAtTill && (low == isLow || Time::realNow < placedAt + rest)) return;
    isLow = low;
    placedAt = Time::realNow;
    auto& card = questParent->Need<Element>();
    // At the till it is on the left in every language: further right the drawer opens.
    const bool changesSide = atTill && Interface::RightToLeft();
    const Vec2 corner(changesSide, !low);
    card.SetAnchor({corner, corner});
    card.SetPosition(atTill ? Vec2(changesSide ? -32 : 32, 32) : low ? Vec2(32, 110) : Vec2(32, -96));
}

/// Whether the card would lie over it or over its arrow, standing below the top bar.
bool TutorialUI::IsBehindCard(const TutorialGoal& goal) const {
    if (goal.way != Vec2(0, -1)) return false;  // it is elsewhere, and the arrow shows where
    constexpr float room = 24, arrowRoom = 72;
    const Element& all = Need<Element>();
    const Vec2 card = questParent->Need<Element>().Size(), place = all.FromScreen(goal.point);
    const float fromTop = all.Size().y - place.y,
                fromSide = Interface::RightToLeft() ? all.Size().x - place.x : place.x;
    return fromSide < 32 + card.x + room && fromTop < 96 + card.y + arrowRoom;
}

// The arrow

void TutorialUI::PointAt(std::optional<TutorialGoal> goal) {
    arrow->Object().SetActive(goal.has_value());
    if (!goal) return;
    constexpr float before = 34, swing = 7;  // pixels at a height of 720
    const float scale = static_cast<float>(Camera::Main()->GetView().size.y) / 720;
    const float beat = std::sin(static_cast<float>(Time::realNow) * 5) * swing;
    // The words on the card stay readable, unless a screen hides them anyway.
    const bool isSeen = questParent->Object().IsActive() && core::OpenScreens::ShownHud() != core::Hud::None;
    const Element& card = questParent->Need<Element>();
    const Vec2 low = card.ToScreen(Vec2(0)), high = card.ToScreen(card.Size());
    const float left = std::min(low.x, high.x) - before * scale, right = std::max(low.x, high.x) + before * scale;
    if (!isLow && isSeen && goal->point.x > left && goal->point.x < right && goal->point.y > low.y - 2 * before * scale)
        *goal = {{goal->point.x, std::min(goal->point.y, low.y - before * scale / 2)}, {0, 1}};
    arrow->MoveToScreen(goal->point - goal->way * (before + beat) * scale);
    arrow->GetTransform().SetLocalRotation(AngleAxis(std::atan2(goal->way.x, -goal->way.y) * 180 / pi, {0, 0, 1}));
}

/// Everything but the control that is pointed at lies in the shade; it can be used all the same.
void TutorialUI::Dim(const std::optional<TutorialGoal>& goal) {
    if (!goal || goal->litLow == goal->litHigh) return dim->Close();
    dim->Open();
    constexpr float room = 8;
    const Element& all = dim->Need<Element>();
    const Vec2 size = all.Size(), low = glm::max(all.FromScreen(goal->litLow) - room, Vec2(0)),
               high = glm::min(all.FromScreen(goal->litHigh) + room, size);
    const std::pair<Vec2, Vec2> parts[] = {{{0, 0}, {size.x, low.y}},
                                           {{0, high.y}, size},
                                           {{0, low.y}, {low.x, high.y}},
                                           {{high.x, low.y}, {size.x, high.y}}};
    for (std::size_t i = 0; i < std::size(parts); ++i) {
        auto& part = dim->GetTransform().Children()[i]->Need<Element>();
        part.SetPosition(parts[i].first);
        part.SetSize(parts[i].second - parts[i].first);
    }
}

}  // namespace screens
