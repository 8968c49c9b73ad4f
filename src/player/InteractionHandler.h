#pragma once

#include "core/InputManager.h"
#include "engine/physics/physics.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"

namespace player {

/// The player's hands: looks along the view for something usable, tells it that it is aimed at, and turns buttons into
/// its three operations. What can be aimed at depends on the input mode.
class InteractionHandler : public CharacterBehaviour {
public:
    core::PlayerActionType CurrentPlayerActionType = core::PlayerActionType::Normal;

    engine::Event<Interactable*> onInteract;          // after every use
    engine::Event<Interactable*> onHoverInfoChanged;  // null: nothing any more
    engine::Event<float> onInteractProgressChanged;   // of a button that has to be held, 0..1

    Interactable* Hovered() const { return hover.interactable; }
    float HoveredObjectDistance() const { return m_HoveredObjectDistance; }  // 10 when there is nothing
    float InteractProgress() const { return m_InteractionProgress; }

    /// The input mode has changed. Ending the interaction also drops the hover at once.
    void StopInteractHandlerNew(core::PlayerActionType playerActionType, bool endInteraction);
    void StartInteraction();     // the first button went down
    void EndInteractionInput();  // and up
    void EndInteraction();
    void SetRayDistance(float distance) { m_RaycastDistance = distance; }
    void ResetRayDistance() { m_RaycastDistance = startRayDistance; }

protected:
    void OnInitialized() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    struct Hover {
        engine::Ref<engine::Collider> collider;
        engine::Ref<Interactable> interactable;
        bool IsInteractable() const { return interactable && interactable->InteractionEnabled(); }
        bool operator==(const Hover& other) const {
            return collider.Get() == other.collider.Get() && interactable.Get() == other.interactable.Get();
        }
    };

    void Detect();
    bool CanHover(const Interactable& thing) const;
    void UpdateHovering();
    void Pause();
    void Unpause();
    void ReadKeys();
    void SetProgress(float progress);
    void Interact(int button);
    engine::Routine HoldButton(float seconds);

    engine::Ref<engine::Transform> m_View;
    float m_RaycastDistance = 2.5f;  // metres
    float m_RaycastRadius = 0.15f;   // of the sphere that finds what the ray just misses
    engine::LayerMask m_LayerMask;

    Hover hover, lastHover;
    bool hadHover = false;                     // its object may have been destroyed since
    engine::Ref<Interactable> m_Interactable;  // being used
    engine::RoutineRef m_DelayedInteractCoroutine;
    float m_HoveredObjectDistance = 10, m_InteractionProgress = 0, startRayDistance = 2.5f;
    double interactDelay = 0;  // no repeat before this moment, whichever button
    int currentInteractType = static_cast<int>(InteractionType::Default);
    bool m_Paused = false, firstButtonInputDown = false;

    BOOST_DESCRIBE_CLASS(InteractionHandler, (CharacterBehaviour), (), (),
                         (m_View, m_RaycastDistance, m_RaycastRadius, m_LayerMask))
};

}  // namespace player
