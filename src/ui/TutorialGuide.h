#pragma once

#include "engine/object/Event.h"

#include <boost/describe/enum.hpp>

namespace ui {

/// Controls and buttons that the tutorial can point at.
enum class HightLighterType {
    None,
    TabletOpen,
    TabletClose,
    Tablet_OpenWholeseler,
    TabletOpenCartUI,
    AddProductToCart,
    OrderProducts,
    TabletUI_FullTopUIScreen_CloseButton,
    TabletUI_TopUIScreen_CloseButton,
    OpenProductBox,
    ProductMoveToShelf,
    OpenCarCollection,
    CarryProductBox,
    SellCargoBox,
    TakeProductFromShelf,
    OpenSupriseBox,
    PutDownBox,
    CompleteSale,
    ReadReport,
    StartNextDay
};
BOOST_DESCRIBE_ENUM(HightLighterType, None, TabletOpen, TabletClose, Tablet_OpenWholeseler, TabletOpenCartUI,
                    AddProductToCart, OrderProducts, TabletUI_FullTopUIScreen_CloseButton,
                    TabletUI_TopUIScreen_CloseButton, OpenProductBox, ProductMoveToShelf, OpenCarCollection,
                    CarryProductBox, SellCargoBox, TakeProductFromShelf, OpenSupriseBox, PutDownBox, CompleteSale,
                    ReadReport, StartNextDay)

/// The side of a control on which the arrow stands.
enum class ArrowRotation { Left, Right, Up, Down };
BOOST_DESCRIBE_ENUM(ArrowRotation, Left, Right, Up, Down)

/// Leads new players from control to control.
struct TutorialGuide {
    /// Raised by whatever the player uses, just before it acts.
    static inline engine::Event<HightLighterType> TutorialGuideButtonOnClicked;
};

}  // namespace ui
