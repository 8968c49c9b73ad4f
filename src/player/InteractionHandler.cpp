#include "player/InteractionHandler.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "player/PlayerPauseHandler.h"

namespace player {

using namespace engine;
using core::PlayerActionType;

REGISTER_COMPONENT(InteractionHandler)

namespace {

constexpr float nothingNear = 10;

/// What can be aimed at in each input mode; -1: as in the mode before.
int KindsIn(PlayerActionType mode) {
    const auto kinds = [](auto... types) { return (0 | ... | static_cast<int>(types)); };
    using enum InteractionType;
    switch (mode) {
        case PlayerActionType::Normal:
            return kinds(Default);
        case PlayerActionType::Buildable:
            return kinds(Door);
        case PlayerActionType::ProductCarrying:
            return kinds(Shelf, ProductBox);
        case PlayerActionType::Carryable:
            return kinds(Door, Trash);
        case PlayerActionType::CarryPaintRoller:
            return kinds(Paintable);
        case PlayerActionType::PlaceableAndCarryable:
            return kinds(Shelf, Trash);
        case PlayerActionType::ProductBox:
            return kinds(Shelf, Trash, StorageShelfPoint);
        case PlayerActionType::CarCarrying:
            return kinds(ExhibitShelf);
        case PlayerActionType::OfficePaintStore:
        case PlayerActionType::CashierPosMachine:
            return -1;
        default:
            return kinds(None);
    }
}

}  // namespace

void InteractionHandler::OnInitialized() {
    startRayDistance = m_RaycastDistance;
    if (auto* pause = GetModule<PlayerPauseHandler>()) {
        pause->onPause.Add(this, &InteractionHandler::Pause);
        pause->onUnpause.Add(this, &InteractionHandler::Unpause);
    }
}

void InteractionHandler::Pause() {
    EndInteraction();
    lastHover = std::exchange(hover, {});
    UpdateHovering();
    m_Paused = true;
}

void InteractionHandler::Unpause() { m_Paused = false; }

void InteractionHandler::WhenDisabled() {
    EndInteraction();
    lastHover = std::exchange(hover, {});
    UpdateHovering();
}

void InteractionHandler::StopInteractHandlerNew(PlayerActionType playerActionType, bool endInteraction) {
    CurrentPlayerActionType = playerActionType;
    if (const int kinds = KindsIn(playerActionType); kinds >= 0) currentInteractType = kinds;
    if (!endInteraction) return;
    EndInteraction();
    lastHover = std::exchange(hover, {});
    UpdateHovering();
}

void InteractionHandler::EachFrame() {
    if (!IsInitialized() || m_Paused) return;
    lastHover = hover;
    Detect();
    UpdateHovering();
    ReadKeys();
}

// Aiming

bool InteractionHandler::CanHover(const Interactable& thing) const {
    const int kind = static_cast<int>(thing.interactType);
    if (thing.interactType == InteractionType::All) return true;
    if (!thing.InteractionEnabled()) return false;
    if (CurrentPlayerActionType == PlayerActionType::Normal && thing.interactType != InteractionType::StorageShelfPoint)
        return true;
    return kind != 0 && (kind & ~currentInteractType) == 0;
}

void InteractionHandler::Detect() {
    hover = {};
    m_HoveredObjectDistance = nothingNear;
    if (!m_View) return;
    const Ray ray{m_View->Position(), m_View->Forward()};
    auto hit = Physics::Raycast(ray, m_RaycastDistance, m_LayerMask, Triggers::Without);
    if (!hit) hit = Physics::SphereCast(ray, m_RaycastRadius, m_RaycastDistance, m_LayerMask, Triggers::Without);
    if (!hit || !hit->collider) return;
    auto* thing = hit->collider->GetComponent<Interactable>();
    if (!thing) return;
    // What is already aimed at stays so; UpdateHovering sees when it was switched off.
    const bool same = lastHover.collider.Get() == hit->collider.Get();
    if (!same && !CanHover(*thing)) return;
    hover = {hit->collider, thing};
    m_HoveredObjectDistance = hit->distance;
}

void InteractionHandler::UpdateHovering() {
    const bool gone = hadHover && !lastHover.interactable;
    if (gone || !(hover == lastHover)) {
        if (lastHover.IsInteractable() || (lastHover.interactable && lastHover.interactable->HoverActive()))
            lastHover.interactable->OnHoverEnd(*GetCharacter());
        if (hover.IsInteractable()) hover.interactable->OnHoverStart(*GetCharacter());
        EndInteraction();
        hadHover = hover.interactable;
        onHoverInfoChanged.Raise(hover.interactable);
    } else if (hover.interactable && !hover.IsInteractable()) {
        hover.interactable->OnHoverEnd(*GetCharacter());
        EndInteraction();
        hover = lastHover = {};
        hadHover = false;
        m_HoveredObjectDistance = nothingNear;
        onHoverInfoChanged.Raise(nullptr);
    }
}

// Using

void InteractionHandler::SetProgress(float progress) {
    m_InteractionProgress = progress;
    onInteractProgressChanged.Raise(progress);
}

void InteractionHandler::StartInteraction() {
    firstButtonInputDown = true;
    if (m_Interactable || !hover.IsInteractable()) return;
    const InteractButton& button = hover.interactable->buttons[Interactable::first];
    if (button.inputType == InteractInputTypeEnum::GetKey) return;  // ReadKeys repeats it
    m_Interactable = hover.interactable;
    if (!button.has) return;
    if (m_Interactable->m_HoldDuration > 0.01f)
        m_DelayedInteractCoroutine = StartRoutine(HoldButton(m_Interactable->m_HoldDuration));
    else Interact(Interactable::first);
}

Routine InteractionHandler::HoldButton(float seconds) {
    const double start = Time::now;
    while (!Time::Reached(start + seconds)) {
        SetProgress(static_cast<float>((Time::now - start) / seconds));
        co_await NextFrame();
    }
    Interact(Interactable::first);
    EndInteraction();
}

void InteractionHandler::EndInteractionInput() {
    firstButtonInputDown = false;
    EndInteraction();
}

void InteractionHandler::EndInteraction() {
    if (!m_Interactable) return;
    m_DelayedInteractCoroutine.Stop();
    m_Interactable = nullptr;
    SetProgress(0);
}

void InteractionHandler::Interact(int button) {
    const Ref<Interactable> thing = m_Interactable;
    if (!thing || !thing->buttons[button].has) return;
    ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(thing->buttons[button].guideType);
    if (button == Interactable::first && thing) thing->OnInteract(*GetCharacter());
    if (button == Interactable::second && thing) thing->OnInteractSecondButton(*GetCharacter());
    if (button == Interactable::third && thing) thing->OnInteractThirdButton(*GetCharacter());
    onInteract.Raise(thing);
}

void InteractionHandler::ReadKeys() {
    if (!hover.IsInteractable()) return;
    const auto mayRepeat = [&](const InteractButton& button) {
        if (!Time::Reached(interactDelay)) return false;
        interactDelay = Time::now + button.delay;
        return true;
    };
    const InteractButton& first = hover.interactable->buttons[Interactable::first];
    if (first.inputType == InteractInputTypeEnum::GetKey && firstButtonInputDown && Time::Reached(interactDelay)) {
        m_Interactable = hover.interactable;
        if (!first.has) return;
        mayRepeat(first);
        Interact(Interactable::first);
    }
    if (m_Interactable) return;
    for (const int number : {Interactable::second, Interactable::third}) {
        const InteractButton& button = hover.interactable->buttons[number];
        if (!button.has) continue;
        const bool fires = button.inputType == InteractInputTypeEnum::GetKeyDown
                               ? Input::WentDown(button.key)
                               : Input::IsDown(button.key) && mayRepeat(button);
        if (!fires) continue;
        m_Interactable = hover.interactable;
        Interact(number);
        m_Interactable = nullptr;
        return;
    }
}

}  // namespace player
