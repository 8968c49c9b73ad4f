#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/Interactable.h"

namespace shopfloor {

class CarryController;
class Carryable;
class Placeable;

/// How the lid of a bin opens: on a hinge, or by jumping aside.
enum class TrashBoxTpye { GreenModel, GrayModel };
BOOST_DESCRIBE_ENUM(TrashBoxTpye, GreenModel, GrayModel)

/// Swallows what the player holds, and asks first when it is a box with goods in it. With empty hands the bin itself
/// can be moved.
class TrashBoxController : public player::Interactable {
public:
    static inline engine::Event<bool> OnHoverTrashStart;  // whether there is something to throw away
    static inline engine::Event<> OnHoverTrashEnd;

    void OnHoverStart(player::ICharacter& character) override;
    void OnHoverEnd(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;
    void SendBoxToTrash();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void ReadKeys();
    engine::Routine GreenTrashBoxCap();
    engine::Routine GrayTrashBoxCap();
    engine::Routine Swallow(engine::Ref<Carryable> thing);

    engine::Ref<engine::Transform> trashPoint;  // where things land
    engine::Ref<engine::Transform> capPivot;    // the lid
    TrashBoxTpye trashBoxTpye = TrashBoxTpye::GreenModel;
    engine::Vec3 capStartPos{0};
    engine::SoundClip trashSound;
    engine::Ref<Placeable> placeable;
    engine::RoutineRef cap;

    BOOST_DESCRIBE_CLASS(TrashBoxController, (player::Interactable), (), (),
                         (trashPoint, capPivot, trashBoxTpye, trashSound))
};

}  // namespace shopfloor
