/*
 * Keeps the player's hands in step with the tool chosen on the wheel. The wheel's events only set
 * wanted; EachFrame compares it with given, what was last handed over, and does the equipping.
 * That lets a choice made during an equip wait until it is done.
 */
#include "office/handwheel/HandTools.h"

#include "engine/data/describe.h"
#include "player/Player.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"

namespace office {

using namespace engine;
using player::Player;
using survival::Wieldable, survival::WieldablesController;

REGISTER_COMPONENT(HandTools)

void HandTools::WhenCreated() {
    Singleton::WhenCreated();
    for (const auto& events : HandWheelUI_Input::Tools()) {
        if (!events.putAway) continue;  // it takes itself into the hands
        events.taken->AddWhileEnabled(this, [this, tool = events.tool] { Take(tool); });
        events.putAway->AddWhileEnabled(this, [this, tool = events.tool] { PutAway(tool); });
    }
}

Wieldable* HandTools::Find(HandTool tool) {
    const auto found = std::ranges::find(tools, tool, &Tool::tool);
    if (found == tools.end()) return nullptr;
    auto* hands = Player::Module<WieldablesController>();
    // Made once and kept. Without a player nothing is stored, so a later call tries again.
    if (!found->made && hands) found->made = hands->SpawnWieldable(*found->wieldable);
    return found->made;
}

void HandTools::PutAway(HandTool tool) {
    // If another tool has been taken meanwhile, a late event of the old one mustn't clear it.
    if (wanted && wanted == Find(tool)) wanted = nullptr;
}

bool HandTools::IsHeld(HandTool tool) {
    const auto* hands = Player::Module<WieldablesController>();
    return wanted && wanted == Find(tool) && hands && hands->ActiveWieldable() == wanted && wanted->IsReady();
}

void HandTools::EachFrame() {
    auto* hands = Player::Module<WieldablesController>();
    // During an equip the active wieldable may not be the given one yet, which would look like the
    // player's own choice below.
    if (!hands || hands->IsEquipping()) return;
    if (given && given == wanted && hands->ActiveWieldable() != given) {
        // The player has taken something else, out of the pockets.
        wanted = given = nullptr;
        if (auto* wheel = HandWheelUI_Input::Instance()) wheel->CloseAll();
    } else if (given != wanted) {
        auto* pockets = hands->GetModule<survival::WieldableInventorySelectionHandler>();
        if (wanted) hands->TryEquipWieldable(wanted);
        else if (hands->ActiveWieldable() == given && pockets) pockets->Refresh();
        // Noted even if the equip was refused. The next check then finds something else in the
        // hands and drops the tool.
        given = wanted;
    }
}

}  // namespace office
