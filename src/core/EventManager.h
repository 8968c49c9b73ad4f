#pragma once

#include "engine/object/Event.h"

namespace engine {
class Transform;
}

namespace core {

/// Through this, parts of the game that don't know each other tell of screens that open and close and of a few things
/// that happen in the world. Listen in WhenEnabled, stop in WhenDisabled.
struct EventManager {
    template <class... A>
    using Event = engine::Event<A...>;

    // The shop computer, the television, and the way back from a mini-game.
    static inline Event<> computerScreenEnter, computerScreenExit;
    static inline Event<> tvScreenEnter, tvScreenExit;
    static inline Event<> comeBackGame;
    static inline Event<> PauseMenuWanted;  // by who has taken Escape and can't be left

    // What lies over the world: top bar, navigation HUD, crosshair.
    static inline Event<> ActiveTopInfoUI, CloseTopInfoUI;
    static inline Event<> ActiveHudUIEvent, CloseHudUIEvent;
    static inline Event<> ActiveCrosshairUIEvent, CloseCrosshairUIEvent;
    static inline Event<> AutoSaveOnStart;
    static inline Event<> NewMailArrived, mailReaded;

    // The player and the town.
    static inline Event<> OnPlayerDatabaseLoad;
    static inline Event<> NewDayStart_PlayerWakeUp;
    static inline Event<> StuckTeleportEvent;
    static inline Event<> TutorialCompleted;
    static inline Event<> GenerateCityAI_Action;
    static inline Event<> updateWifeStatus;
    static inline Event<> carRepairStarted;
    static inline Event<engine::Transform*> OnMountDismount;

    // Houses.
    static inline Event<int> houseAdvertRemovedFromAd;
    static inline Event<int, int> houseAdvertAddedFromAd;
    static inline Event<int> PlayerPurchasedHouse;
    static inline Event<int> OnComissionContractExpiraionDayCome;
    static inline Event<int> OnEndHouseRent;

    static void CloseGameUI(bool closeHUD, bool closeTopUI, bool closeCrosshair);
    static void ActiveGameUI(bool activeHUD, bool activeTopUI, bool activeCrosshair);
    static void CloseAllGameUI() { CloseGameUI(true, true, true); }
    static void ActiveAllGameUI() { ActiveGameUI(true, true, true); }
    static void CloseGameUI_OnTutorial() { CloseHudUIEvent.Raise(); }
    static void OpenGameUI_OnTutorial() { ActiveHudUIEvent.Raise(); }
};

}  // namespace core
