#pragma once

#include "engine/object/Component.h"
#include "player/characterModules.h"

namespace office {

/// The remote in the player's hand: opens and shuts the nearest door of their own houses.
class GarageRemote : public engine::Component, public player::IUseHandler {
public:
    void Use(player::UsePhase phase) override;

private:
    float reach = 16;  // metres

    BOOST_DESCRIBE_CLASS(GarageRemote, (engine::Component), (), (), (reach))
};

}  // namespace office
