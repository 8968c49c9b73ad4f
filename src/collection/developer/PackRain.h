#pragma once

#include "engine/data/Template.h"
#include "engine/time/Routine.h"

namespace collection {

/// For films of the game: packs with cars of any series rain down before the player's eyes. The cars are the player's.
class PackRain : public engine::Component {
public:
    void Drop() { StartRoutine(Fall()); }

private:
    engine::Routine Fall();

    engine::Ref<engine::Template> carPack;
    int packs = 60;

    BOOST_DESCRIBE_CLASS(PackRain, (engine::Component), (Drop), (), (carPack, packs))
};

}  // namespace collection
