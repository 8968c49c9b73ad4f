/*
 * Compares a stake with the money in the player's record: with exactly 50 dollars, 50 can't be
 * staked, and without a record nothing can.
 */
#include "casino/lastDollar.h"

#include "core/record/PlayerDatabase.h"
#include "engine/text/Texts.h"
#include "ui/MessageDisplayerUI.h"

namespace casino {

bool CanStake(int dollars, bool tellWhyNot) {
    const core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    if (record && record->money > engine::Money(dollars)) return true;
    if (tellWhyNot) ui::MessageDisplayerUI::Refuse("Casino/lastDollar");
    return false;
}

}  // namespace casino
