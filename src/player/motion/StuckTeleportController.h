#pragma once

#include "engine/object/object.h"

namespace player {

/// A place in the town that a player who is stuck can be taken to.
class TownSpawnPoint : public engine::Component {
public:
    bool teleportInHomeTutorialOnly = false;  // where new players go, wherever they are

private:
    BOOST_DESCRIBE_CLASS(TownSpawnPoint, (engine::Component), (), (), (teleportInHomeTutorialOnly))
};

/// Takes a player who says so in the pause menu to the nearest of these places.
class StuckTeleportController : public engine::Component {
protected:
    void WhenCreated() override;

private:
    void StuckTeleport();

    BOOST_DESCRIBE_CLASS(StuckTeleportController, (engine::Component), (), (), ())
};

}  // namespace player
