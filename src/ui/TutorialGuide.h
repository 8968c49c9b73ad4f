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
    StartNextDay,
    OpenOrders
};
BOOST_DESCRIBE_ENUM(HightLighterType, None, TabletOpen, TabletClose, Tablet_OpenWholeseler, TabletOpenCartUI,
                    AddProductToCart, OrderProducts, TabletUI_FullTopUIScreen_CloseButton,
                    TabletUI_TopUIScreen_CloseButton, OpenProductBox, ProductMoveToShelf, OpenCarCollection,
                    CarryProductBox, SellCargoBox, TakeProductFromShelf, OpenSupriseBox, PutDownBox, CompleteSale,
                    ReadReport, StartNextDay, OpenOrders)

/// The side of a control on which the arrow stands.
enum class ArrowRotation { Left, Right, Up, Down };
BOOST_DESCRIBE_ENUM(ArrowRotation, Left, Right, Up, Down)

/// What a player learns. Whoever does one of these raises QuestTriggerEvent, or the tutorial sees it by itself.
enum class PlayerTutorialActionType {
    ProductOrdered,             // a cart with goods is paid
    TakedProductsFromCargoBox,  // a delivered box is in the arms
    PlaceProductsOnShelves,     // one product more
    ProductPriceHasChanged,
    StoreOpened,                    // by the sign at the door
    CustomerCameToTheCashRegister,  // and has laid out everything
    PlayerSitToCashRegister,
    ProductBarcodeScanned,  // a sale is complete
    OpenCollectionUI,
    OpenASupriseBox,
    ProductsScanned,  // all that lay on the belt
    DailyReportOpened,
    NextDayStarted,
    CarPutOnStand,
    OpenASkillBox,
    TownMapOpened,
    OnlineOrderPacked,
    MakerBought,
    SatAtRaceTable,
    CarPainted,
    RibbonBoxMade,
    BillboardRented,
    FloorBought,
    CashierHired,
    RaceTableAdded,
    DesignUnlocked,
    StickerMade,
    PhotoTaken,
    HutRoofed,
    FireFed,
    LuckyCardsPlayed,
    ShopNamed,
    ShopPainted,
    HouseBought  // new ones come after it: saved games keep their numbers
};
BOOST_DESCRIBE_ENUM(PlayerTutorialActionType, ProductOrdered, TakedProductsFromCargoBox, PlaceProductsOnShelves,
                    ProductPriceHasChanged, StoreOpened, CustomerCameToTheCashRegister, PlayerSitToCashRegister,
                    ProductBarcodeScanned, OpenCollectionUI, OpenASupriseBox, ProductsScanned, DailyReportOpened,
                    NextDayStarted, CarPutOnStand, OpenASkillBox, TownMapOpened, OnlineOrderPacked, MakerBought,
                    SatAtRaceTable, CarPainted, RibbonBoxMade, BillboardRented, FloorBought, CashierHired,
                    RaceTableAdded, DesignUnlocked, StickerMade, PhotoTaken, HutRoofed, FireFed, LuckyCardsPlayed,
                    ShopNamed, ShopPainted, HouseBought)

/// Leads new players from control to control.
struct TutorialGuide {
    /// Raised by whatever the player uses, just before it acts.
    static inline engine::Event<HightLighterType> TutorialGuideButtonOnClicked;
    static inline engine::Event<PlayerTutorialActionType> QuestTriggerEvent;

    /// Whether the player still learns the game. The tutorial answers.
    static bool IsRunning() {
        bool running = false;
        AskIfRunning.Raise(running);
        return running;
    }
    static inline engine::Event<bool&> AskIfRunning;
};

}  // namespace ui
