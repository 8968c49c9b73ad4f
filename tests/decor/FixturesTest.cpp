#include "computer/ComputerUI.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "customers/visit/BillboardController.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "decor/paint/OfficePaintManager.h"
#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/graphics/Light.h"
#include "engine/storage/Background.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/painting/PaintingBrushController.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

namespace decor {

using namespace engine;
using core::PlayerDatabase;
using customers::BillboardController;
using shopfloor::PaintableArea;
using shopfloor::PaintingBrushController;
using testing::HasSubstr;

/// The shop on its first morning, in the hands of somebody with taste.
class FixturesTest : public Saving<player::PlayerInRoom> {
protected:
    FixturesTest() {
        Scenes::Load("shop");
        RunSeconds(4);          // until the cover is gone
        PressKey(Key::Escape);  // closes the welcome
        PlayerDatabase::Instance()->money = Money(10'000);
        ui::MessageDisplayerUI::onCenterMessage.Add(&Roller(), [this](std::string text, ui::MessageDisplayerColorType) {
            messages.push_back(std::move(text));
        });
    }

    static PaintingBrushController& Roller() { return *World::Get().FindFirst<PaintingBrushController>(); }
    static PaintableArea& Area(const char* name) { return World::Get().Find(name)->Need<PaintableArea>(); }
    static int Spent() { return 10'000 - static_cast<int>(PlayerDatabase::Instance()->money.ToDouble()); }
    void TakeRoller() { Roller().Carry(); }
    void LookAt(Vec3 place, float pitch, float yaw) {
        Part<player::CharacterControllerMotor>().TeleportNew(place, {pitch, yaw, 0}, true);
        RunFrames(5);
    }
    static void Sleep() {
        world::WorldManager::Instance()->StartNextDay();
        RunSeconds(1.5f);
    }

    std::vector<std::string> messages;
};

TEST_F(FixturesTest, EachWallIsPaidOnceAndKeepsItsPaint) {
    TakeRoller();
    LookAt({-3.4f, 0, 3.6f}, 0, 270);
    Hold({Key::Mouse0}, 0.3f);
    EXPECT_THAT(messages, testing::ElementsAre("Choose a wall paint first"));

    const std::string shop = "Painting screens/Paint shop/Panel/Shop";
    Tap(Key::T);
    RunSeconds(0.6f);
    Click(shop + "/Paints/List/Sea Glass/Choose");
    Click(shop + "/Paints/List/Own Stripes/Mix");
    RunSeconds(0.5f);
    Click("Painting screens/Paint shop/Panel/Mixer/Colour");
    Click("Painting screens/Paint shop/Panel/Mixer/Row/Approve");
    const Color mixed = Assets::Find<Material>("Own Stripes")->GetColor();
    EXPECT_FALSE(mixed == Color());
    PressKey(Key::Escape);  // the mixer
    RunSeconds(0.5f);
    Click(shop + "/Paints/List/Sea Glass/Choose");
    Click(shop + "/Head/Tabs/Floors");
    Click(shop + "/Paints/List/Cork/Choose");
    PressKey(Key::Escape);
    RunSeconds(1);
    EXPECT_EQ(Spent(), 0);

    Input::Press(Key::Mouse0);  // and held over three walls, twice
    for (int round = 0; round < 2; ++round) {
        LookAt({-3.4f, 0, 3.6f}, 0, 270);
        RunSeconds(0.7f);
        LookAt({3.6f, 0, 2.6f}, 0, 90);
        RunSeconds(0.7f);
        LookAt({3, 0, 2}, -35, 180);
        RunSeconds(0.7f);
    }
    Input::Release(Key::Mouse0);
    EXPECT_EQ(Spent(), 3 * 25);
    for (const char* wall : {"West wall", "Area 3", "Front wall"})
        EXPECT_EQ(Area(wall).CurrentPaintName(), "Sea Glass");
    EXPECT_EQ(Area("Area 1").CurrentPaintName(), "");

    LookAt({0.4f, 0, 5.6f}, 65, 0);
    Hold({Key::Mouse0}, 0.7f);
    EXPECT_EQ(Area("Floor").CurrentPaintName(), "Cork");
    EXPECT_EQ(Spent(), 3 * 25 + 50);

    Assets::Find<Material>("Own Stripes")->SetColor({});
    SaveAndLoad();
    EXPECT_EQ(Spent(), 3 * 25 + 50);
    EXPECT_EQ(Area("West wall").CurrentPaintName(), "Sea Glass");
    const auto wears = [](const char* area, const char* slot) {
        const auto& model = World::Get().Find(area)->Need<Model>();
        return model.GetMaterial(model.FindSlot(slot)).Name();
    };
    EXPECT_EQ(wears("West wall", "shop wall"), "Sea Glass");
    EXPECT_EQ(wears("Floor", "planks"), "Cork");
    EXPECT_THAT(World::Get().Find("West trim")->Need<Model>().Shape(), HasSubstr("painted=1"));
    EXPECT_TRUE(Assets::Find<Material>("Own Stripes")->GetColor() == mixed);
}

TEST_F(FixturesTest, TheBackOfAPackWallTakesPaint) {
    Instantiate(*Template::Find("furniture/pack_wall"), {0, 0, 5}, noTurn).SetName("Free pack wall");
    RunFrames(2);
    const auto& back = World::Get().Find("Free pack wall/Back")->Need<PaintableArea>();
    auto* paint = Assets::Find<core::PaintScriptableObject>("Sea Glass");
    const auto aimedAt = [&] { return Part<player::InteractionHandler>().Hovered(); };
    SceneObject& passerBy = AddBox({0, 0.9f, 4.7f}, {0.4f, 1.8f, 0.2f});
    passerBy.SetLayer(Layers::Find("Customer"));
    TakeRoller();
    Destroy(&passerBy);
    Roller().SetSelectedPaints(paint, nullptr);
    RunSeconds(0.5f);
    EXPECT_FALSE(World::Get().Find("Pack wall/Back")->Need<PaintableArea>().InteractionEnabled()) << "leans on a wall";
    LookAt({0, 0, 3.5f}, 5, 0);
    PlayerDatabase::Instance()->money = Money(1);
    Hold({Key::Mouse0}, 0.3f);
    EXPECT_EQ(back.CurrentPaintName(), "");
    EXPECT_THAT(messages, testing::Contains("Not enough money"));
    PlayerDatabase::Instance()->money = Money(10'000);
    Hold({Key::Mouse0}, 0.7f);
    EXPECT_EQ(back.CurrentPaintName(), "Sea Glass");
    EXPECT_EQ(Spent(), 25);
    Tap(Key::G);
    RunSeconds(0.5f);
    LookAt({0, 0, 3.5f}, 5, 0);
    EXPECT_EQ(aimedAt(), World::Get().Find("Free pack wall")->GetComponent<player::Interactable>());
    SaveAndLoad();
    EXPECT_EQ(Area("Free pack wall/Back").CurrentPaintName(), "Sea Glass");
}

TEST_F(FixturesTest, RollerIsBackAtItsStandEachMorning) {
    const Vec3 stand = Roller().GetTransform().Position();
    TakeRoller();
    RunSeconds(0.5f);
    EXPECT_TRUE(Area("West wall").InteractionEnabled());
    Tap(Key::G);  // thrown
    RunSeconds(1);
    EXPECT_FALSE(Area("West wall").InteractionEnabled());
    EXPECT_GT(glm::distance(Roller().GetTransform().Position(), stand), 0.5f);
    Sleep();
    EXPECT_LT(glm::distance(Roller().GetTransform().Position(), stand), 0.01f);

    TakeRoller();  // in the hands of who went to bed with it
    RunSeconds(0.5f);
    Sleep();
    EXPECT_LT(glm::distance(Roller().GetTransform().Position(), stand), 0.01f);
    EXPECT_FALSE(Part<shopfloor::CarryController>().Moving);
    EXPECT_EQ(core::InputManager::Instance()->CurrentPlayerActionType, core::PlayerActionType::Normal);
}

TEST_F(FixturesTest, NameStandsOnEverySignAndOnTheRentedBillboard) {
    const auto onSign = [](const char* place) { return World::Get().Find(place)->Need<Label>().GetText(); };
    const char *sign = "Shop sign/Name/Words/Shop", *board = "Billboard at the café/Campaign/Words/Shop";
    const auto nameIt = [&](const char* name, const char* button) {
        auto* tablet = World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>(true);
        PressKey(Key::Tab);
        RunSeconds(0.5f);
        tablet->OpenProgramByName("areas");
        RunFrames(2);
        Click("Player interface/Tablet/Computer/Open program/Programs/Areas/Aside/Sign");
        RunSeconds(0.6f);
        EXPECT_FALSE(tablet->Object().IsActiveInTree());
        TypeText(name);
        EXPECT_EQ(onSign(sign), name) << "follows each letter";
        Click(button);
        RunSeconds(0.5f);
        EXPECT_TRUE(tablet->AnyProgramIsOpen() && tablet->Object().IsActiveInTree()) << "back at the computer";
        PressKey(Key::Tab);
        RunSeconds(0.5f);
    };
    nameIt("Mistake", "Painting screens/Sign editor/Panel/Buttons/Close");
    EXPECT_EQ(onSign(sign), "Scale Street");
    nameIt("Dough & Go", "Painting screens/Sign editor/Panel/Buttons/Approve");
    EXPECT_EQ(onSign(sign), "Dough & Go");

    const auto rented = [] { return World::Get().Find("Billboard at the café")->Need<BillboardController>().HasAds(); };
    const auto ads = [] { return shopfloor::LinnetController::Instance()->customerShopSpawner->AdsCount; };
    LookFrom({22.35f, 0, -2}, "Billboard at the café");
    Tap(Key::E);
    EXPECT_EQ(Spent(), 0) << "nobody rents it in passing";
    Hold({Key::Mouse0}, 1);
    EXPECT_EQ(Spent(), 350);
    EXPECT_TRUE(rented());
    Hold({Key::E}, 1);
    EXPECT_EQ(Spent(), 350) << "it is ours already";
    EXPECT_EQ(onSign(board), "Dough & Go");
    EXPECT_EQ(ads(), 1);

    Sleep();
    SaveAndLoad();
    EXPECT_TRUE(rented());
    EXPECT_EQ(ads(), 1);
    EXPECT_EQ(onSign(board), "Dough & Go");
    EXPECT_EQ(onSign(sign), "Dough & Go");
    Sleep();
    EXPECT_TRUE(rented());
    Sleep();  // the third morning
    EXPECT_FALSE(rented());
    EXPECT_EQ(ads(), 0);
}

TEST_F(FixturesTest, SwitchTurnsOffTheLampsEvenInTheEvening) {
    const Room& hall = World::Get().Find("Shop")->Need<Room>();
    LookFrom({-1.45f, 0, 1.3f}, "Light switch");
    Tap(Key::E);
    RunSeconds(0.5f);
    EXPECT_EQ(hall.Lamps(), 0);
    world::WorldManager::OfficeLightActiveEvent.Raise();
    RunSeconds(1.5f);
    EXPECT_EQ(hall.Lamps(), 0);
    SaveAndLoad();
    EXPECT_EQ(World::Get().Find("Shop")->Need<Room>().Lamps(), 0);
    LookFrom({-1.45f, 0, 1.3f}, "Light switch");
    Tap(Key::E);
    RunSeconds(0.5f);
    EXPECT_GT(World::Get().Find("Shop")->Need<Room>().Lamps(), 0.7f);
}

}  // namespace decor
