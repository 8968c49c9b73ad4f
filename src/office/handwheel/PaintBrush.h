#pragma once

#include "engine/object/Component.h"
#include "player/characterModules.h"

namespace office {

/// The brush in the player's hand: lets them design the office.
class PaintBrush : public engine::Component, public player::IUseHandler {
public:
    void Use(player::UsePhase phase) override;

private:
    BOOST_DESCRIBE_CLASS(PaintBrush, (engine::Component), (), (), ())
};

}  // namespace office
