#pragma once

#include <boost/describe/enum.hpp>

#include <optional>

namespace core {

/// What the player is doing with hands and eyes. What each mode leaves on and what can be aimed at in it stands in one
/// table, in modes.cpp: a new one is a name here and a row there.
enum class PlayerActionType {
    Normal,
    Buildable,
    ManageCashRegister,
    ProductCarrying,
    Carryable,
    Pause,
    CarryPaintRoller,
    PlaceableAndCarryable,
    OfficePaintStore,
    ProductBox,
    CarCarrying,
    CashierPosMachine,
    HuntHouseToyCarCarry
};
BOOST_DESCRIBE_ENUM(PlayerActionType, Normal, Buildable, ManageCashRegister, ProductCarrying, Carryable, Pause,
                    CarryPaintRoller, PlaceableAndCarryable, OfficePaintStore, ProductBox, CarCarrying,
                    CashierPosMachine, HuntHouseToyCarCarry)

/// Kinds of usable things; each mode lets the player aim at some of them.
enum class InteractionType {
    None = 0,
    Default = 1,
    Door = 2,
    Shelf = 4,
    Paintable = 8,
    Trash = 16,
    ProductBox = 32,
    ExhibitShelf = 64,
    StorageShelfPoint = 128,
    All = 256
};
BOOST_DESCRIBE_ENUM(InteractionType, None, Default, Door, Shelf, Paintable, Trash, ProductBox, ExhibitShelf,
                    StorageShelfPoint, All)

/// What isn't named stays on.
struct SwitchedOff {
    bool movement = false, look = false, other = false, pause = false, interact = false, sit = false;
};

struct InputMode {
    PlayerActionType type;
    SwitchedOff off = {};
    std::optional<int> aim = 0;  // the kinds together, as bits; none: as in the mode before

    static const InputMode& Of(PlayerActionType type);
};

}  // namespace core
