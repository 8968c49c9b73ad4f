#pragma once

#include "computer/ComputerUI.h"
#include "player/Seat.h"
#include "shopfloor/placing/Placeable.h"

namespace computer {

/// The computer in the shop. Who uses it looks at its screen and works on it with the pointer.
class ComputerController : public player::Seat {
public:
    void OnInteractThirdButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void OnSeated() override;
    void OnLeft() override;
    void Back() override { computerUI->Back(); }

private:
    void UpdateKeys();

    engine::Ref<ComputerUI> computerUI;
    engine::Ref<shopfloor::Placeable> placeable;

    BOOST_DESCRIBE_CLASS(ComputerController, (player::Seat), (), (), (computerUI))
};

}  // namespace computer
