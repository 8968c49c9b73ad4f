/*
 * Holds one row for each input mode, saying what it switches off and which kinds of things can be
 * aimed at, and finds the row for a given mode.
 */
#include "core/input/modes.h"

#include <algorithm>
#include <iterator>

namespace core {
namespace {

template <class... Kinds>
constexpr int At(Kinds... kinds) {
    // Joins the kinds as bits: Shelf (4) and ProductBox (32) give 36.
    return (0 | ... | static_cast<int>(kinds));
}

using enum InteractionType;
using Type = PlayerActionType;

// A row without a third value lets nothing be aimed at, whereas nullopt keeps the aim of the mode
// before.
constexpr InputMode modes[] = {
    {Type::Normal, {}, At(Default)},
    {Type::Buildable, {.other = true, .pause = true}, At(Door)},
    {Type::ManageCashRegister, {.movement = true, .other = true, .pause = true}},
    {Type::ProductCarrying, {.other = true}, At(Shelf, ProductBox)},
    {Type::Carryable, {.other = true}, At(Door, Trash)},
    {Type::Pause, {true, true, true, true, true, true}},
    {Type::CarryPaintRoller, {}, At(Paintable)},
    {Type::PlaceableAndCarryable, {.other = true}, At(Shelf, Trash)},
    {Type::OfficePaintStore, {}, std::nullopt},
    {Type::ProductBox, {.other = true}, At(Shelf, Trash, StorageShelfPoint, ProductBox, ExhibitShelf)},
    {Type::CarCarrying, {.other = true}, At(Shelf, ProductBox, ExhibitShelf)},
    {Type::CashierPosMachine, {}, std::nullopt},
    {Type::HuntHouseToyCarCarry, {.other = true}},
};

}  // namespace

const InputMode& InputMode::Of(PlayerActionType type) {
    // The search stops short of the last row, so a type without a row gets that one instead of a
    // read past the end.
    return *std::find_if(std::begin(modes), std::prev(std::end(modes)),
                         [&](const InputMode& mode) { return mode.type == type; });
}

}  // namespace core
