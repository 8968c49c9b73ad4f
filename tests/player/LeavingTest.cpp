#include "casino/MachineArm.h"
#include "casino/SlotMachineIntreact.h"
#include "casino/roulette/Cloth.h"
#include "casino/roulette/RuletIntreact.h"
#include "casino/roulette/SceneRoulette.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierInteract.h"
#include "markets/HuntHouseManager.h"
#include "markets/ToyCarsPackInteractable.h"
#include "office/cleaning/Trash.h"
#include "player/PlayerInRoom.h"
#include "player/Seat.h"
#include "race/screens/RaceSelectionPanelController.h"
#include "race/table/CarController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableInteract.h"
#include "race/table/SkillManager.h"
#include "screens/FerrowLogo.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/areas/ShelfSignInteractable.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "shopfloor/hands/HeldThings.h"
#include "shopfloor/painting/PaintingBrushController.h"
#include "shopfloor/placing/Placeable.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "survival/items/InventoryInspectManager.h"
#include "ui/PoppupManager.h"
#include "world/day/WorldManager.h"
#include "world/home/CharacterSleepHandler.h"
#include "world/town/TeleportHolder.h"

#include <functional>

using namespace engine;

namespace player {
namespace {

/// Whatever the player is in the middle of, it can end at any moment, and they go on as if nothing had been.
class LeavingTest : public Saving<PlayerInRoom> {
protected:
    struct Doing {
        std::string what;
        std::function<void()> begin;
        std::function<void()> end;  // as a player would; none: Escape
    };

    LeavingTest() {
        screens::FerrowLogo::gameOpenedFirstTime = true;
        EnterShop();
        core::PlayerDatabase::SetLevel(3);  // for everything there is to sit at
        SaveAndLoad();
    }

    template <class T>
    static T& First() {
        return *World::Get().FindFirst<T>();
    }
    template <class T>
    static T& Thing(std::string_view name) {
        return World::Get().FindDeep(name)->Need<T>();
    }
    static void Run(float seconds) { RunSeconds(seconds, 0.05f); }

    // What there is to do

    std::vector<Doing> Doings() {
        const auto use = [](Interactable& thing) { thing.OnInteract(Me()); };
        const auto drop = [this] { Tap(Key::G); };
        std::vector<Doing> all{
            {"racing", Race, WinRace},
            {"typing a fee", [] { Thing<race::RaceTableInteract>("Race table").OnInteractThirdButton(Me()); }},
            {"typing a price", [=] { use(Board().signController->Need<shopfloor::ShelfSignInteractable>()); }},
            {"carrying a carton",
             [] { Thing<shopfloor::Carryable>("Unsold box").Carry(Part<shopfloor::CarryController>()); }, drop},
            {"painting", [] { First<shopfloor::PaintingBrushController>().OnInteractSecondButton(Me()); }, drop},
            {"holding goods", [] { MoveGoods(true); }, [] { MoveGoods(false); }},
            {"opening a box", [this] { OpenBox(); }, [this] { TurnCards(); }},
            {"moving furniture", [] { Thing<shopfloor::Placeable>("Exhibit").StartMove(false); }},
            {"planning a hut", [this] { PlanHut(); }, [this] { Tap(Key::X); }},
            {"choosing a pack",
             [=] {
                 First<markets::HuntHouseManager>().OpenHunt();
                 Run(1);
                 use(First<markets::ToyCarsPackInteractable>());
             }},
            {"holding rubbish", [=] { use(First<office::Trash>()); }, [this] { Tap(Key::Mouse0); }},
            {"looking into the backpack", [] { Part<survival::InventoryInspectManager>().TryInspect(); }},
            {"waiting for the ball",
             [=] {
                 auto& table = First<casino::SceneRoulette>();
                 use(table.Need<casino::RuletIntreact>());
                 table.ApplyBet(*table.GetComponentInChildren<casino::Cloth>()->Spaces().front(), 50);
                 table.OnButtonRoll();
             }},
            {"waiting for the reels",
             [=] {
                 use(First<casino::SlotMachineIntreact>());
                 First<casino::MachineArm>().Pull();
             }},
            {"working at the till", [=] { use(First<customers::CashierInteract>()); }},
            {"sleeping", [=] { use(First<world::SleepingBag>()); }},
            {"riding the bus",
             [=] {
                 use(*First<world::TeleportPlayerBehaviour>().GetComponentInChildren<Interactable>());
                 Run(0.5f);
                 Click("Old office");
             }},
            {"at the tablet", [this] { Tap(Key::Tab); }},
            {"reading the map", [this] { Tap(Key::M); }},
            {"pausing", [this] { Tap(Key::Escape); }},
            {"being asked", [] { ui::PoppupManager::OpenPopup("Well?", "", "", "", true); }},
        };
        AddSeats<Seat>(all);
        AddSeats<SeatAt<shopfloor::FurnitureInteract>>(all);
        return all;
    }
    template <class OneOfThem>
    static void AddSeats(std::vector<Doing>& doings) {
        for (const OneOfThem* any : World::Get().FindAll<OneOfThem>())
            if (any->InteractionEnabled())
                doings.push_back({"sitting at " + any->Object().Name(), [name = any->Object().Name()] {
                                      for (OneOfThem* seat : World::Get().FindAll<OneOfThem>())
                                          if (seat->Object().Name() == name) seat->OnInteract(Me());
                                  }});
    }

    /// Both cars under a spell.
    static void Race() {
        auto& table = Thing<race::RaceTableController>("Race table");
        table.raceTableInteract->OnInteract(Me());
        table.SeatOpponent();
        auto& screens = *race::RaceSelectionPanelController::Instance();
        screens.AcceptRace();
        screens.PickCar(Assets::Find<core::CarDataSO>("catalogue/cars/105"));
        screens.OpenSkillSelectionPanel();
        screens.RaceReady();
        Run(4.5f);
        for (const auto& car : table.raceController->carControllerList)
            race::SkillManager::Instance()->ApplySkill(core::SkillType::TimeRewind, 1, *car);
    }
    static void WinRace() {
        race::RaceController& race = *Thing<race::RaceTableController>("Race table").raceController;
        while (!race.isRaceFinish) race.carControllerList.at(0)->UpdateLapCount(true);
        Run(3);
        Click("Race screens/Finish/Button");
    }
    static shopfloor::PlaceableInteractInfoShelf& Board() {
        return Thing<Transform>("Shelf 1").Find("Board 3")->Need<shopfloor::PlaceableInteractInfoShelf>();
    }
    static void MoveGoods(bool intoHands) {
        const shopfloor::HeldThings held(Me());
        if (intoHands) held.Move(Board(), held.HoldFor(*Board().ProductToMove()));
        else held.Move(held.Hold(), Board());
    }
    void OpenBox() {
        constexpr int basic = 1101;
        Part<shopfloor::InteractProductsHandler>().supriseBoxProductCarryController->LoadMembers({std::vector{basic}});
        Run(0.3f);
        Tap(Key::Q);
        Run(0.6f);
        ClickBesideAll();
    }
    void TurnCards() {
        for (int card = 0; card < 5; ++card) {
            Run(0.6f);
            ClickBesideAll();
        }
        Run(3);
        ClickBesideAll();
    }
    void ClickBesideAll() {
        Input::MovePointerTo({640, 150});
        Tap(Key::Mouse0);
    }
    void PlanHut() {
        PutAt({41.5f, 0.65f, -28.6f}, 180);
        Tap(Key::H);
        Run(1);
        Click("Custom Building chapter");
        Click("Wooden Floor");
        Run(0.8f);
    }

    // How it ends

    void TryAll(const std::function<void(const Doing&)>& leave) {
        for (const Doing& doing : Doings()) {
            SCOPED_TRACE(doing.what);
            core::PlayerDatabase::Instance()->money = Money(5000);
            doing.begin();
            Run(0.5f);
            EXPECT_TRUE(IsBusy());
            leave(doing);
            ExpectFree();
        }
    }
    static void Load() {
        do RunFrames(1, 0.05f);
        while (core::LevelManager::Instance()->IsLoading());
        Run(1);
    }
    static bool IsBusy() {
        return core::OpenScreens::Any() || Part<IWieldablesController>().ActiveWieldable() ||
               core::InputManager::Instance()->CurrentPlayerActionType != core::PlayerActionType::Normal;
    }
    void ExpectFree() {
        EXPECT_EQ(Scenes::Active(), "shop");
        const Vec3 feet = Feet(), view = Eye().Forward();
        Hold({Key::S}, 0.3f, 0.05f);
        Hold({Key::W}, 0.6f, 0.05f);
        EXPECT_GT(glm::distance(Feet(), feet), 0.1f) << "can't walk";
        Input::MovePointerBy({300, 0});
        Run(0.2f);
        EXPECT_LT(glm::dot(Eye().Forward(), view), 0.99f) << "can't look round";
        Tap(Key::Tab);
        Run(0.1f);
        EXPECT_TRUE(Input::IsPointerShown()) << "can't open the tablet";
        Tap(Key::Tab);
        Run(0.1f);
        EXPECT_FALSE(core::OpenScreens::Any());
        for (const LogLine& line : RecentLog())
            if (line.level != LogLevel::Info) ADD_FAILURE() << line.text;
        ClearLog();
    }
};

TEST_F(LeavingTest, AnotherGameCanBeLoaded) {
    TryAll([](const Doing&) {
        core::LevelManager::Instance()->LoadGame(1);
        Load();
    });
}

TEST_F(LeavingTest, ThePlayerCanGoToTheMenuAndBack) {
    TryAll([](const Doing&) {
        core::LevelManager::Instance()->QuitToMenu();
        Load();
        ASSERT_EQ(Scenes::Active(), "menu");
        Click("Continue");
        Load();
    });
}

TEST_F(LeavingTest, TheDayCanEnd) {
    TryAll([this](const Doing& doing) {
        auto& clock = *world::WorldManager::Instance();
        const int today = clock.totalDays;
        clock.EndTheDay();
        Run(1);
        Tap(Key::Enter);  // reads the report only for those who are free
        if (doing.end) doing.end();
        else if (IsBusy()) Tap(Key::Escape);
        for (int frames = 0; frames < 300 && core::OpenScreens::Any(); ++frames) RunFrames(1, 0.05f);
        Run(0.5f);
        Tap(Key::Enter);
        for (int frames = 0; frames < 300 && !Find("Next day").Object().IsActiveInTree(); ++frames) RunFrames(1, 0.05f);
        Click("Next day");
        Run(2.5f);
        EXPECT_EQ(clock.totalDays, today + 1);
    });
}

}  // namespace
}  // namespace player
