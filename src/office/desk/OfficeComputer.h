#pragma once

#include "office/desk/ComputerUISystemManager.h"
#include "player/Interactable.h"

namespace office {

/// The computer on the old office's desk. Whoever uses it sits before its screen until they leave.
class OfficeComputer : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;
    void CloseComputer();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    engine::Ref<ComputerUISystemManager> screen;
    engine::Ref<engine::SceneObject> seat;  // with a VirtualCamera, switched off
    bool computerOpen = false;

    BOOST_DESCRIBE_CLASS(OfficeComputer, (player::Interactable), (CloseComputer), (), (screen, seat))
};

}  // namespace office
