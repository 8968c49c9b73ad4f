/*
 * Carries stakes through a save: their sum is written, read into `owed`, and paid out once the
 * game is loaded.
 */
#include "casino/StakesInPlay.h"

#include "casino/CasinoTable.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(StakesInPlay)

void StakesInPlay::WhenCreated() { core::LevelManager::onGameLoaded.AddWhileEnabled(this, &StakesInPlay::GiveBack); }

StakesInPlay::SaveList StakesInPlay::SaveMembers() { return {CasinoTable::OwedByAll()}; }

void StakesInPlay::GiveBack() {
    auto* record = core::PlayerDatabase::Instance();
    // Emptied as it is read, so another load event can't pay it twice.
    if (const Money back = std::exchange(owed, {}); record && back > Money())
        record->UpdatePocketMoneyCount(back, false);
}

}  // namespace casino
