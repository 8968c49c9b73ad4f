#pragma once

#include "core/input/InputManager.h"
#include "engine/input/InputAction.h"
#include "engine/physics/physics.h"
#include "player/Interactable.h"
#include "ui/MobileInputListener.h"

namespace player {

/// The player's hands: looks along the view for something usable, tells it that it is aimed at, and turns buttons into
/// its three operations. What can be aimed at depends on the input mode; nothing while a screen holds the player.
class InteractionHandler : public CharacterBehaviour {
public:
    engine::Event<Interactable*> onInteract;          // after every use
    engine::Event<Interactable*> onHoverInfoChanged;  // null: nothing any more
    engine::Event<float> onInteractProgressChanged;   // of a button that has to be held, 0..1

    bool pressIsTaken = false;  // the button that is down belongs to what the hands hold

    Interactable* Hovered() const { return m_Hovered; }
    float HoveredObjectDistance() const { return m_HoveredObjectDistance; }  // 10 when there is nothing
    float InteractProgress() const { return m_InteractionProgress; }

    /// The input mode has changed. Ending the interaction also drops the hover at once.
    void StopInteractHandlerNew(core::PlayerActionType playerActionType, bool endInteraction);
    void SetRayDistance(float distance) { m_RaycastDistance = distance; }
    void ResetRayDistance() { m_RaycastDistance = startRayDistance; }

protected:
    void OnInitialized() override;
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    struct Press {
        bool isDown, isNew;
    };

    bool IsHeldByScreen() const;
    Interactable* LookForThing();
    bool CanHover(const Interactable& thing) const;
    void Hover(Interactable* thing);

    void LookForClicksElsewhere();
    Press PressOf(int button);
    bool Fires(const InteractButton& button, Press press);
    void UseFirstButton();
    void UseOtherButtons();
    void Interact(int button);
    void EndInteraction();
    void SetProgress(float progress);
    void Touch(ui::MobileInputTypes type, bool isDown);

    engine::Ref<engine::InputAction> m_InteractInput;  // the first button; the other two have keys of each thing's own
    engine::Ref<engine::Transform> m_View;
    float m_RaycastDistance = 2.5f;  // metres
    /// Metres, of the sphere that finds what the ray just misses. Higher than 0.3: one hits what stands beside the
    /// thing aimed at. 0: small things such as price tags are hard to catch.
    float m_RaycastRadius = 0.15f;
    engine::LayerMask m_LayerMask, m_PaintLayerMask;  // the second one with a paint roller in the hands

    core::PlayerActionType mode = core::PlayerActionType::Normal;
    int currentInteractType = static_cast<int>(InteractionType::Default);
    engine::Ref<Interactable> m_Hovered;
    bool isHovering = false;  // also when the thing has been destroyed since
    float m_HoveredObjectDistance = 10, startRayDistance = 2.5f;

    bool isUsing = false;   // the first button was pressed on this thing and is still down
    double heldSince = -1;  // when that began, if it has to be held; below 0: it hasn't
    float m_InteractionProgress = 0;
    double interactDelay = 0;  // no repeat before this moment, whichever button
    std::array<Press, 3> touches{};
    bool clicksWereElsewhere = false;
    double clicksFrom = -1;  // when they are meant for things again; real time
    long modeSince = -1;     // the frame in which the input mode last changed

    BOOST_DESCRIBE_CLASS(InteractionHandler, (CharacterBehaviour), (), (),
                         (m_InteractInput, m_View, m_RaycastDistance, m_RaycastRadius, m_LayerMask, m_PaintLayerMask))
};

}  // namespace player
