#pragma once

#include "office/desk/ComputerUISystemManager.h"
#include "player/Seat.h"

namespace office {

/// The computer on the old office's desk. Whoever uses it sits before its screen until they leave.
class OfficeComputer : public player::Seat {
protected:
    void WhenCreated() override;
    void OnSeated() override;
    void OnLeft() override;
    void Back() override;

private:
    engine::Ref<ComputerUISystemManager> screen;

    BOOST_DESCRIBE_CLASS(OfficeComputer, (player::Seat), (), (), (screen))
};

}  // namespace office
