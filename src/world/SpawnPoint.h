#pragma once

#include "engine/object/Component.h"

namespace world {

/// Where the player may begin; a child of the GameMode.
class SpawnPoint : public engine::Component {
    BOOST_DESCRIBE_CLASS(SpawnPoint, (engine::Component), (), (), ())
};

}  // namespace world
