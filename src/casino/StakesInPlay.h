#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/Component.h"

namespace casino {

/// A game may be saved in the middle of a hand or a spin. The tables are empty after a load, and what lay on them is
/// back in the player's pocket.
class StakesInPlay : public engine::Component, public core::ISaveableComponent {
public:
    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override { members.Read(owed); }

protected:
    void WhenCreated() override;

private:
    void GiveBack();

    engine::Money owed;  // by all tables together, when the loaded game was saved

    BOOST_DESCRIBE_CLASS(StakesInPlay, (engine::Component), (), (), ())
};

}  // namespace casino
