/*
 * Shows the tutorial to the player: a welcome, a card for the current step, an arrow to its goal
 * and a goodbye. TutorialController decides which step is current; its events only set times and
 * marks here. nextStepAt is the shared clock: a time of zero or more means that a card is planned,
 * and -1 that none is. EachFrame waits for that time, fills the card, and then lets GoalOnScreen
 * choose a point and PointAt draw the arrow there. While a card is planned, the arrow is hidden.
 */
#include "ui/tutorial/TutorialUI.h"

#include "collection/opening/StageCamera.h"
#include "computer/delivery/TruckItemSpawner.h"
#include "core/input/OpenScreens.h"
#include "customers/checkout/CashierController.h"
#include "decor/MarketOpenSign.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Group.h"
#include "player/Player.h"
#include "race/RaceTableInteract.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/areas/SignControllerShelf.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/tutorial/TutorialHighlighter.h"

namespace ui {

using namespace engine;
using collection::StageCamera;

REGISTER_COMPONENT(TutorialUI)

namespace {

constexpr float untilWelcome = 0.5f;  // seconds, all of these
constexpr float untilNextCard = 2;
constexpr float untilHint = 30;

/// The one that is nearest to the player among those that `fits` accepts.
template <class T, class Fits>
const Component* Nearest(const std::vector<Ref<T>>& all, Fits fits) {
    // The local player must exist here; FindTarget checks that before it calls this.
    const Vec3 here = player::Player::LocalPlayer()->GetTransform().Position();
    const Component* best = nullptr;
    float nearest = 1e9f;
    for (const Ref<T>& one : all) {
        // Entries may be null or disabled. If none is left, the result is null.
        if (!one || !one->IsActiveAndEnabled() || !fits(*one)) continue;
        const float distance = glm::distance(one->GetTransform().Position(), here);
        if (distance < nearest) nearest = distance, best = one.Get();
    }
    return best;
}

/// What the truck brought; before it comes, the place where it will unload.
const Component* Delivery() {
    const auto* bay = computer::TruckItemSpawner::Instance();
    if (!bay) return nullptr;
    const auto boxes = bay->GetStoreBoxesInCargoArea();
    // An empty cargo area gives the bay itself as the goal, otherwise the first box in the list,
    // not the nearest.
    return boxes.empty() ? static_cast<const Component*>(bay) : boxes.front();
}

bool HoldsBox() {
    const auto* arms = player::Player::LocalPlayer()->GetModule<shopfloor::CarryController>();
    return arms && arms->CurrentCarryObjectType() == core::PlayerActionType::ProductBox;
}

const Component* FindTarget(TutorialTarget target) {
    const auto* shop = shopfloor::LinnetController::Instance();
    // Covers the cases below, which use the shop and the player without asking again.
    if (!shop || !player::Player::LocalPlayer()) return nullptr;
    const auto board = [&](auto fits) { return Nearest(shop->placeableInteractList, fits); };
    using Area = shopfloor::PlaceableInteractInfoBase;
    // The cast gives null for areas of other kinds, which counts as no.
    const auto isShelf = [](const Area& a) { return dynamic_cast<const shopfloor::PlaceableInteractInfoShelf*>(&a); };
    switch (target) {
        case TutorialTarget::DeliveredBox:
            return Delivery();
        case TutorialTarget::EmptyBoard:
            // Two goals in one step: the nearest product box until the player carries one, then
            // the nearest empty shelf. It is worked out anew in each frame, so putting the box
            // down turns the arrow back.
            if (!HoldsBox())
                return Nearest(shop->productBoxesList, [](const shopfloor::ProductBoxController&) { return true; });
            return board([&](const Area& a) { return isShelf(a) && a.placedProductsCount == 0; });
        case TutorialTarget::FullBoard:
            // The order of the tests matters: the count comes before front(), and the null check
            // before Data().
            return board([&](const Area& a) {
                return isShelf(a) && a.placedProductsCount > 0 && a.productsInfoList.front() &&
                       a.productsInfoList.front()->Data().productType == core::ProductType::CarSupriseBox;
            });
        case TutorialTarget::PriceTag: {
            const auto* priced = board([&](const Area& a) { return a.placedProductsCount > 0 && a.signController; });
            // The arrow goes to the sign, not to the area. The cast back is valid because board
            // only returns entries of placeableInteractList, and its filter has made sure that the
            // sign is set.
            return priced ? static_cast<const Area*>(priced)->signController.Get() : nullptr;
        }
        case TutorialTarget::OpenSign:
            return World::Get().FindFirst<decor::MarketOpenSign>();
        case TutorialTarget::Till:
            // A till at which a player already sits is no goal.
            return Nearest(shop->cashierList, [](const customers::CashierController& till) { return !till.HasPlayer; });
        case TutorialTarget::None:
            break;
    }
    return nullptr;
}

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
    // Takes off what WhenEnabled added, the lambdas too, since they were added under this same
    // owner. Otherwise enabling it again would add each handler a second time.
    player::Player::PlayerStartMethodCompleted.RemoveAll(this);
    TutorialController::OnTutorialCompleted.RemoveAll(this);
    TutorialController::StartNextTutorialEvent.RemoveAll(this);
    TutorialController::OnTutorialEnd.RemoveAll(this);
    race::RaceTableInteract::OnPlayerSits.RemoveAll(this);
    StageCamera::onLook.RemoveAll(this);
}

// Hides by alpha and leaves the object active, so EachFrame and its times go on. The pointer is
// switched along with it, so that the unseen card doesn't catch clicks.
void TutorialUI::Show(bool on) {
    auto& all = Need<Group>();
    all.SetAlpha(on);
    all.blocksPointer = on;
}

// Welcome and goodbye

void TutorialUI::CheckWelcomeMessage() {
    const auto* tutorial = TutorialController::Instance();
    if (!tutorial) return;
    // A tutorial not yet started gets the welcome. One that is under way gets its card in the next
    // frame, and one without a step left gets nothing.
    if (!tutorial->tutorialListHolder.tutorialStarted) StartRoutine(Welcome());
    else if (tutorial->CurrentStep()) nextStepAt = Time::realNow;
}

Routine TutorialUI::Welcome() {
    co_await RealSeconds{untilWelcome};
    const auto isFree = [] { return !core::OpenScreens::Any(); };
    // Another screen may be open by now; the welcome waits until all are closed.
    co_await Until(isFree);
    welcomeMessageParent->Open();
    core::OpenScreens::Open(
        &*welcomeMessageParent,
        {.mode = core::PlayerActionType::Pause, .cursor = true, .back = [this] { WelcomeMessageStartButtonClick(); }});
}

void TutorialUI::WelcomeMessageStartButtonClick() {
    // The button and the back action both lead here. Once the screen is closed, a second call
    // stops at this line and can't start the tutorial twice.
    if (!core::OpenScreens::IsOpen(&*welcomeMessageParent)) return;
    core::OpenScreens::Close(&*welcomeMessageParent);
    welcomeMessageParent->Close();
    TutorialController::Instance()->StartTutorial();
    nextStepAt = Time::realNow + 0.45;
}

void TutorialUI::OpenTutorialEndMessage() {
    // Drops a card that is still planned, so that it can't come up with the goodbye.
    nextStepAt = -1;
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

// During these two seconds the finished card stays up with its tick.
void TutorialUI::StartNextQuest() { nextStepAt = Time::realNow + untilNextCard; }

void TutorialUI::UpdateTutorialUI() {
    const TutorialController& tutorial = *TutorialController::Instance();
    const TutorialData* step = tutorial.CurrentStep();
    if (!step) return;
    stepText->SetText(std::to_string(tutorial.tutorialListHolder.tutorialindex) + "/" +
                      std::to_string(tutorial.StepCount()));
    tutorialText->SetText(step->text);
    hintText->SetText(step->hint);
    // The hint starts hidden, and stepSince below starts its 30 seconds anew for each step.
    hintText->Object().SetActive(false);
    tick->SetActive(false);
    stepSince = Time::realNow;
    questParent->Open();
    Sound::Play("ui/message");
}

void TutorialUI::EachFrame() {
    if (nextStepAt >= 0 && Time::realNow >= nextStepAt) {
        // Cleared first, so that the card is filled once and not in every later frame.
        nextStepAt = -1;
        UpdateTutorialUI();
    }
    const auto* tutorial = TutorialController::Instance();
    // A planned card makes this false, which keeps both the hint and the arrow away.
    const bool shown = tutorial && tutorial->CurrentStep() && questParent->Object().IsActive() && nextStepAt < 0;
    if (shown && !hintText->Object().IsActive() && Time::realNow > stepSince + untilHint)
        hintText->Object().SetActive(true);
    PointAt(shown ? GoalOnScreen() : std::nullopt);
}

// The arrow

std::optional<Vec2> TutorialUI::GoalOnScreen() const {
    // Needs a controller and a current step; EachFrame calls this only when it has seen both.
    const TutorialData& step = *TutorialController::Instance()->CurrentStep();
    // Goes from the last control to the first, so the furthest one that can be used now wins. With
    // a guide of TabletOpen, OrderProducts, the arrow stands at OrderProducts as soon as that is
    // found, and at TabletOpen before.
    for (auto control = step.guide.rbegin(); control != step.guide.rend(); ++control)
        if (const Element* element = TutorialHighlighter::Find(*control))
            return element->ToScreen({element->Size().x / 2, element->Size().y});
    // Things in the world are pointed at only while no screen is open.
    if (core::OpenScreens::Any() || !Camera::Main()) return std::nullopt;
    const Component* thing = FindTarget(step.target);
    if (!thing) return std::nullopt;
    Vec3 at = Camera::Main()->WorldToScreen(thing->GetTransform().Position() + up * 0.35f);
    const Vec2 middle = Vec2(Camera::Main()->GetView().size) * 0.5f;
    // A point behind the camera is mirrored through the middle and thrown far out, so that PointAt
    // puts it at an edge. With the middle at x 640, a point at 700 becomes 640 - 60 * 100 = -5360,
    // which is the left edge.
    if (at.z < 0) at = Vec3(middle - (Vec2(at) - middle) * 100.0f, 0);  // behind: the way to turn
    return Vec2(at);
}

void TutorialUI::PointAt(std::optional<Vec2> goal) {
    arrow->Object().SetActive(goal.has_value());
    if (!goal) return;
    constexpr float margin = 90, above = 34, swing = 7;  // pixels at a height of 720
    const Vec2 size(Camera::Main()->GetView().size);
    const float scale = size.y / 720;
    // Keeps the goal away from the edges by the scaled margin: at a height of 1080 the scale is
    // 1.5 and the margin 135 pixels.
    const Vec2 inside = glm::clamp(*goal, Vec2(margin * scale), size - Vec2(margin * scale));
    // True when the clamp moved the goal by more than a pixel, so a goal within the margin counts
    // too. It also keeps normalize below from getting a vector of length zero.
    const bool offScreen = glm::distance(inside, *goal) > 1;
    const Vec2 way = offScreen ? glm::normalize(*goal - inside) : Vec2(0, -1);
    const float beat = std::sin(static_cast<float>(Time::realNow) * 5) * swing;
    // The arrow stands back from the goal against its direction, swinging between 27 and 41 scaled
    // pixels away.
    arrow->MoveToScreen(inside - way * (above + beat) * scale);
    // A way of (0, -1) gives 0 degrees and (1, 0) gives 90, so the picture must point along (0,
    // -1) when unturned.
    arrow->GetTransform().SetLocalRotation(AngleAxis(std::atan2(way.x, -way.y) * 180 / pi, {0, 0, 1}));
}

}  // namespace ui
