#pragma once

#include "computer/ComputerUI.h"
#include "player/Interactable.h"
#include "shopfloor/placing/Placeable.h"

namespace computer {

/// The computer in the shop. Who uses it looks at its screen and works on it with the pointer.
class ComputerController : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;
    void OnInteractThirdButton(player::ICharacter& character) override;
    void CloseComputerScreen();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void UpdateKeys();

    engine::Ref<ComputerUI> computerUI;
    engine::Ref<engine::SceneObject> computerCam;
    engine::Ref<shopfloor::Placeable> placeable;
    bool interacted = false;  // somebody sits at it

    BOOST_DESCRIBE_CLASS(ComputerController, (player::Interactable), (), (), (computerUI, computerCam))
};

}  // namespace computer
