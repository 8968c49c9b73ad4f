#include "player/InteractionHandler.h"

#include "core/GameSettings.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Interface.h"
#include "player/FreeHands.h"
#include "player/InteractablePart.h"
#include "player/PlayerPauseHandler.h"
#include "player/Reach.h"
#include "ui/FadeScreenUI.h"
#include "ui/MessageDisplayerUI.h"

namespace player {

using namespace engine;
using core::PlayerActionType;
using ui::MobileInputListener;
using ui::MobileInputTypes;

REGISTER_COMPONENT(InteractionHandler)
REGISTER_COMPONENT(Reach)
REGISTER_COMPONENT(InteractablePart)
REGISTER_COMPONENT(FreeHands)

namespace {

constexpr float nothingNear = 10;

/// On a slow computer a click is shorter than a frame.
bool IsClicking() { return Input::IsDown(Key::Mouse0) || Input::WentDown(Key::Mouse0); }

bool IsMobile() {
    const core::GameSettings* settings = core::GameSettings::Instance();
    return settings && settings->isMobile;
}

}  // namespace

void InteractionHandler::OnInitialized() {
    startRayDistance = m_RaycastDistance;
    core::InputManager::HandsMode.Add(this, &InteractionHandler::StopInteractHandlerNew);
}

void InteractionHandler::WhenCreated() {
    MobileInputListener::OnButtonPress.AddWhileEnabled(this, [this](MobileInputTypes type) { Touch(type, true); });
    MobileInputListener::OnButtonRelease.AddWhileEnabled(this, [this](MobileInputTypes type) { Touch(type, false); });
}

void InteractionHandler::WhenDisabled() { Hover(nullptr); }

void InteractionHandler::StopInteractHandlerNew(PlayerActionType playerActionType, bool endInteraction) {
    mode = playerActionType;
    modeSince = Time::frame;
    if (const auto aim = core::InputMode::Of(playerActionType).aim) currentInteractType = *aim;
    if (endInteraction) Hover(nullptr);
}

void InteractionHandler::EachFrame() {
    if (!IsInitialized()) return;
    LookForClicksElsewhere();
    Hover(IsHeldByScreen() ? nullptr : LookForThing());
    if (modeSince == Time::frame)
        return;  // the press that bought or put down something doesn't take the next thing, too
    if (m_Hovered) UseFirstButton();
    if (m_Hovered && !isUsing) UseOtherButtons();
}

// Aiming

bool InteractionHandler::IsHeldByScreen() const {
    const auto* pause = GetModule<PlayerPauseHandler>();
    const auto* input = core::InputManager::Instance();
    return (pause && (pause->PauseActive() || pause->StopPauseHandler)) || (input && input->GamePaused) ||
           ui::FadeScreenUI::fadeActive;
}

Interactable* InteractionHandler::LookForThing() {
    if (!m_View) return nullptr;
    const Ray ray{m_View->Position(), m_View->Forward()};
    const LayerMask& mask = mode == PlayerActionType::CarryPaintRoller ? m_PaintLayerMask : m_LayerMask;
    auto hit = Physics::Raycast(ray, std::max(m_RaycastDistance, Reach::furthest), mask, Triggers::Without);
    const auto* far = hit && hit->collider ? hit->collider->GetComponent<Reach>() : nullptr;
    if (!hit || hit->distance > std::max(m_RaycastDistance, far ? far->metres : 0))
        hit = Physics::SphereCast(ray, m_RaycastRadius, m_RaycastDistance, mask, Triggers::Without);
    auto* thing = hit && hit->collider ? hit->collider->GetComponent<Interactable>() : nullptr;
    if (hit && hit->collider && hit->collider->GetComponent<InteractablePart>())
        thing = hit->collider->GetComponentInParent<Interactable>();
    // With full hands a price tag is only a part of its board.
    while (thing && !CanHover(*thing)) {
        const SceneObject* whole = thing->Object().Parent();
        thing = whole ? whole->GetComponentInParent<Interactable>() : nullptr;
    }
    if (thing && thing->givesWay)
        for (const RayHit& behind : Physics::RaycastAll(ray, m_RaycastDistance, mask, Triggers::Without)) {
            auto* next = behind.collider->GetComponent<Interactable>();
            if (next && next->givesWay) continue;
            if (next && CanHover(*next)) thing = next;
            break;
        }
    if (!thing) return nullptr;
    m_HoveredObjectDistance = hit->distance;
    return thing;
}

bool InteractionHandler::CanHover(const Interactable& thing) const {
    if (!thing.InteractionEnabled()) return false;
    if (&thing == m_Hovered.Get()) return true;  // stays so when the mode changes under it
    if (thing.interactType == InteractionType::All) return true;
    if (mode == PlayerActionType::Normal) return thing.interactType != InteractionType::StorageShelfPoint;
    constexpr int withCarton = static_cast<int>(InteractionType::Trash);  // who carries one may aim at bins
    if ((currentInteractType & withCarton) && thing.GetComponent<FreeHands>()) return true;
    const int kind = static_cast<int>(thing.interactType);
    return kind != 0 && (kind & ~currentInteractType) == 0;
}

void InteractionHandler::Hover(Interactable* thing) {
    if (!thing) m_HoveredObjectDistance = nothingNear;
    if (thing == m_Hovered.Get() && isHovering == (thing != nullptr)) return;
    const Ref<Interactable> before = std::exchange(m_Hovered, thing);
    isHovering = thing;
    if (before) before->OnHoverEnd(*GetCharacter());
    if (m_Hovered) m_Hovered->OnHoverStart(*GetCharacter());
    EndInteraction();
    onHoverInfoChanged.Raise(m_Hovered);
}

// Using

void InteractionHandler::Touch(MobileInputTypes type, bool isDown) {
    const int button = static_cast<int>(type) - static_cast<int>(MobileInputTypes::InteractButtonFirst);
    if (button >= 0 && button < static_cast<int>(touches.size())) touches[button] = {isDown, isDown};
}

/// The second click on a screen that has just closed is not meant for the thing behind it, nor is one that builds or
/// the next. The first one may have closed the screen in this frame.
void InteractionHandler::LookForClicksElsewhere() {
    constexpr double doubleClick = 0.35, unhurried = 0.6;  // seconds; what a key has closed may be followed by a click
    const bool isElsewhere = Input::IsPointerShown() || mode == PlayerActionType::Buildable;
    if (std::exchange(clicksWereElsewhere, isElsewhere) || isElsewhere)
        clicksFrom = std::max(clicksFrom, Time::realNow + (IsClicking() ? unhurried : doubleClick));
}

InteractionHandler::Press InteractionHandler::PressOf(int button) {
    if (IsMobile()) {
        const Press press = touches[button];
        touches[button].isNew = false;
        return press;
    }
    if (button != Interactable::first) {
        const Key key = m_Hovered->buttons[button].key;
        return {Input::IsDown(key), Input::WentDown(key)};
    }
    if (IsClicking() && (pressIsTaken || Time::realNow < clicksFrom)) return {false, false};
    if (!m_InteractInput) return {false, false};
    const Key own = m_Hovered->buttons[Interactable::first].key, usual = m_InteractInput->MainKey();
    if (own == Key::None) return {m_InteractInput->IsPressed(), m_InteractInput->WasStarted()};
    const bool mayUse = m_InteractInput->IsEnabled();
    return {mayUse && (Input::IsDown(own) || Input::IsDown(usual)),
            mayUse && (Input::WentDown(own) || Input::WentDown(usual))};
}

bool InteractionHandler::Fires(const InteractButton& button, Press press) {
    if (!button.has) return false;
    if (button.inputType == InteractInputTypeEnum::GetKeyDown) return press.isNew;
    if (!(press.isDown || press.isNew) || !Time::Reached(interactDelay)) return false;  // a quick tap counts, too
    interactDelay = Time::now + button.delay;
    return true;
}

void InteractionHandler::UseFirstButton() {
    const Press press = PressOf(Interactable::first);
    const InteractButton& button = m_Hovered->buttons[Interactable::first];
    const float hold = m_Hovered->m_HoldDuration;
    if (Fires(button, press)) {
        isUsing = true;
        if (button.inputType == InteractInputTypeEnum::GetKeyDown && hold > 0.01f && !IsMobile()) heldSince = Time::now;
        else Interact(Interactable::first);
    }
    if (!press.isDown) {
        EndInteraction();
    } else if (heldSince >= 0 && !Time::Reached(heldSince + hold)) {
        SetProgress(static_cast<float>((Time::now - heldSince) / hold));
    } else if (heldSince >= 0) {
        heldSince = -1;
        Interact(Interactable::first);
        SetProgress(0);
    }
}

void InteractionHandler::UseOtherButtons() {
    for (const int button : {Interactable::second, Interactable::third})
        if (Fires(m_Hovered->buttons[button], PressOf(button))) return Interact(button);
}

void InteractionHandler::Interact(int button) {
    const Ref<Interactable> thing = m_Hovered;
    if (mode != PlayerActionType::Normal && thing->GetComponent<FreeHands>())
        return ui::MessageDisplayerUI::Refuse("General/handsBusy");
    if (!Input::IsDown(Key::Mouse0)) Interface::UsedByKey();
    ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(thing->buttons[button].guideType);
    if (button == Interactable::first) thing->OnInteract(*GetCharacter());
    if (button == Interactable::second) thing->OnInteractSecondButton(*GetCharacter());
    if (button == Interactable::third) thing->OnInteractThirdButton(*GetCharacter());
    if (thing) onInteract.Raise(thing);
}

void InteractionHandler::EndInteraction() {
    isUsing = false;
    heldSince = -1;
    if (m_InteractionProgress > 0) SetProgress(0);
}

void InteractionHandler::SetProgress(float progress) {
    m_InteractionProgress = progress;
    onInteractProgressChanged.Raise(progress);
}

}  // namespace player
