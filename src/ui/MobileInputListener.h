/*
 * Names the touch buttons on the screen and carries their presses and releases as two events,
 * which hand the button's value to the listeners. Nothing is remembered here: whoever needs to
 * know whether a button is held has to follow both events.
 */
#pragma once

#include "engine/object/Event.h"

#include <boost/describe/enum.hpp>

namespace ui {

/// The buttons that lie on the screen when the game is played by touch.
enum class MobileInputTypes {
    // The values count from 0 in this order, so one put in between shifts the numbers of those
    // after it.
    TabletOpen,
    TabletClose,
    Back,
    InteractButtonFirst,
    InteractButtonSecond,
    InteractButtonThird,
    CashierSpace,
    CashierBack,
    OpenSupriseBox,
    InspectCar,
    SendToCollection,
    PlaceModePlace,
    PlaceModeRotateRight,
    PlaceModeRotateLeft,
    PlaceModeCancel,
    PlaceModeCarryStart,
    CarryStartPlaceable,
    CarryThrow,
    CarryOpenBox,
    CarryCloseBox,
    CarrySell,
    ShelfEnableDisableSale,
    OpenSkillBox
};
// Repeats the enum by hand; a value added above has to be added here too, or it has no described
// name.
BOOST_DESCRIBE_ENUM(MobileInputTypes, TabletOpen, TabletClose, Back, InteractButtonFirst, InteractButtonSecond,
                    InteractButtonThird, CashierSpace, CashierBack, OpenSupriseBox, InspectCar, SendToCollection,
                    PlaceModePlace, PlaceModeRotateRight, PlaceModeRotateLeft, PlaceModeCancel, PlaceModeCarryStart,
                    CarryStartPlaceable, CarryThrow, CarryOpenBox, CarryCloseBox, CarrySell, ShelfEnableDisableSale,
                    OpenSkillBox)

/// Tells of touches on them.
struct MobileInputListener {
    static inline engine::Event<MobileInputTypes> OnButtonPress, OnButtonRelease;
};

}  // namespace ui
