#include "screens/tutorial/TutorialUI.h"

#include "collection/opening/StageCamera.h"
#include "core/input/OpenScreens.h"
#include "customers/checkout/CashierPlayer.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Group.h"
#include "player/Player.h"
#include "race/table/RaceTableInteract.h"

namespace screens {

using namespace engine;
using collection::StageCamera;

REGISTER_COMPONENT(TutorialUI)

namespace {

constexpr float untilWelcome = 0.5f;  // seconds, all of these
constexpr float untilNextCard = 2;
constexpr float untilHint = 30;

}  // namespace

void TutorialUI::WhenCreated() {
    welcomeMessageStartButton->onClick.Add(this, &TutorialUI::WelcomeMessageStartButtonClick);
    tutorialEndMessageContinueButton->onClick.Add(this, &TutorialUI::TutorialEndMessageContinueButtonClick);
}

void TutorialUI::WhenEnabled() {
    player::Player::PlayerStartMethodCompleted.Add(this, &TutorialUI::CheckWelcomeMessage);
    TutorialController::OnTutorialCompleted.Add(this, &TutorialUI::OnTutorialCompleted);
    TutorialController::StartNextTutorialEvent.Add(this, &TutorialUI::StartNextQuest);
    TutorialController::OnTutorialEnd.Add(this, &TutorialUI::OpenTutorialEndMessage);
    // Nothing lies over a stage, or over a race.
    race::RaceTableInteract::OnPlayerSits.Add(this, [this](bool sits) { Show(!sits); });
    StageCamera::onLook.Add(this, [this](bool on) { Show(!on); });
}

void TutorialUI::WhenDisabled() {
    player::Player::PlayerStartMethodCompleted.RemoveAll(this);
    TutorialController::OnTutorialCompleted.RemoveAll(this);
    TutorialController::StartNextTutorialEvent.RemoveAll(this);
    TutorialController::OnTutorialEnd.RemoveAll(this);
    race::RaceTableInteract::OnPlayerSits.RemoveAll(this);
    StageCamera::onLook.RemoveAll(this);
}

void TutorialUI::Show(bool on) {
    auto& all = Need<Group>();
    all.SetAlpha(on);
    all.blocksPointer = on;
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
    core::OpenScreens::Open(
        &*welcomeMessageParent,
        {.mode = core::PlayerActionType::Pause, .cursor = true, .back = [this] { WelcomeMessageStartButtonClick(); }});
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
    StartRoutine(Goodbye());
}

/// In the morning: the evening's report is still open when the last step is done.
Routine TutorialUI::Goodbye() {
    co_await Until([] { return !core::OpenScreens::Any(); });
    tutorialEndMessageParent->Open();
    core::OpenScreens::Open(&*tutorialEndMessageParent, {.mode = core::PlayerActionType::Pause,
                                                         .cursor = true,
                                                         .back = [this] { TutorialEndMessageContinueButtonClick(); }});
}

void TutorialUI::TutorialEndMessageContinueButtonClick() {
    if (!core::OpenScreens::IsOpen(&*tutorialEndMessageParent)) return;
    core::OpenScreens::Close(&*tutorialEndMessageParent);
    tutorialEndMessageParent->Close();
    questParent->Close();
}

// The card

void TutorialUI::OnTutorialCompleted() {
    tick->SetActive(true);
    Sound::Play("ui/tutorial_step");
}

void TutorialUI::StartNextQuest() { nextStepAt = Time::realNow + untilNextCard; }

void TutorialUI::UpdateTutorialUI() {
    const TutorialController& tutorial = *TutorialController::Instance();
    const TutorialData* step = tutorial.CurrentStep();
    if (!step) return;
    stepText->SetText(std::to_string(tutorial.tutorialListHolder.tutorialindex) + "/" +
                      std::to_string(tutorial.StepCount()));
    tutorialText->SetText(step->text);
    hintText->SetText(step->hint);
    hintText->Object().SetActive(false);
    tick->SetActive(false);
    stepSince = Time::realNow;
    questParent->Open();
    Sound::Play("ui/message");
}

void TutorialUI::EachFrame() {
    if (nextStepAt >= 0 && Time::realNow >= nextStepAt) {
        nextStepAt = -1;
        UpdateTutorialUI();
    }
    const auto* tutorial = TutorialController::Instance();
    PlaceCard();
    const bool shown = tutorial && tutorial->CurrentStep() && questParent->Object().IsActive() && nextStepAt < 0;
    if (shown && !hintText->Object().IsActive() && Time::realNow > stepSince + untilHint)
        hintText->Object().SetActive(true);
    PointAt(shown ? pathfinder.Find(*tutorial->CurrentStep()) : std::nullopt);
}

/// Below the top bar; at the till, whose screen is there, before the counter.
void TutorialUI::PlaceCard() {
    const auto* player = player::Player::LocalPlayer();
    const auto* cashier = player ? player->GetModule<customers::CashierPlayer>() : nullptr;
    if (atTill == core::OpenScreens::IsOpen(cashier)) return;
    atTill = !atTill;
    auto& card = questParent->Need<Element>();
    card.SetAnchor(atTill ? Anchor{{0, 0}, {0, 0}} : Anchor{{0, 1}, {0, 1}});
    card.SetPosition(atTill ? Vec2(32, 32) : Vec2(32, -96));
}

// The arrow

void TutorialUI::PointAt(std::optional<TutorialGoal> goal) {
    arrow->Object().SetActive(goal.has_value());
    if (!goal) return;
    constexpr float before = 34, swing = 7;  // pixels at a height of 720
    const float scale = static_cast<float>(Camera::Main()->GetView().size.y) / 720;
    const float beat = std::sin(static_cast<float>(Time::realNow) * 5) * swing;
    // The words on the card stay readable.
    const Element& card = questParent->Need<Element>();
    const Vec2 low = card.ToScreen(Vec2(0)), high = card.ToScreen(card.Size());
    const float left = std::min(low.x, high.x) - before * scale, right = std::max(low.x, high.x) + before * scale;
    if (!atTill && questParent->Object().IsActive() && goal->point.x > left && goal->point.x < right &&
        goal->point.y > low.y - 2 * before * scale)
        *goal = {{goal->point.x, std::min(goal->point.y, low.y - before * scale / 2)}, {0, 1}};
    arrow->MoveToScreen(goal->point - goal->way * (before + beat) * scale);
    arrow->GetTransform().SetLocalRotation(AngleAxis(std::atan2(goal->way.x, -goal->way.y) * 180 / pi, {0, 0, 1}));
}

}  // namespace screens
