#include "collection/CarLook.h"
#include "computer/ComputerUI.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "shopfloor/delivery/TruckManager.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "workshop/CustomizationManager.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace computer {
namespace {

/// In the shop as it is, with the design program open on the tablet.
class DesignsTest : public TestWorld {
protected:
    DesignsTest() {
        Scenes::Load("shop");
        RunSeconds(4);          // until the cover is gone
        PressKey(Key::Escape);  // closes the welcome
        OpenProgram();
    }
    void OpenProgram() {
        screen = World::Get().FindDeep("Tablet")->GetComponentInChildren<ComputerUI>(true);
        PressKey(Key::Tab);
        screen->OpenProgramByName("designs");
        RunFrames(2);
    }
    static void Press(const std::string& button) {
        ::Click("Player interface/Tablet/Computer/Open program/Programs/Designs/Page/Content/" + button);
        RunFrames(2);
    }
    static core::PlayerDatabase& Player() { return *core::PlayerDatabase::Instance(); }

    static constexpr int firstCar = 301;
    Ref<ComputerUI> screen;
};

TEST_F(DesignsTest, ADesignIsBoughtOncePaintedAndOrdered) {
    Player().money = Money(1000);
    Press("Buttons/Unlock");
    EXPECT_EQ(Player().money, Money(1000)) << "not at level 1";
    Player().level = 3;
    screen->OpenProgramByName("designs");
    RunFrames(2);
    Press("Buttons/Unlock");
    EXPECT_EQ(Player().money, Money(900));
    EXPECT_THAT(Screen(), Not(HasSubstr("Unlock")));

    for (const char* part : {"Customize", "Customize card"}) {
        Press(std::string("Buttons/") + part);
        RunSeconds(0.5f);
        EXPECT_FALSE(screen->Object().IsActive());
        workshop::Paintable& painted = *workshop::CustomizationManager::Instance()->paintable;
        const Picture before = painted.Painter().Painted();
        const Vec2 middle = Vec2(Camera::Main()->WorldToScreen(painted.Need<Model>().WorldBounds().Center()));
        Drag(middle - Vec2(40, 20), middle + Vec2(40, -20));
        EXPECT_TRUE(painted.Painter().Painted().pixels != before.pixels) << part;
        Click("Player interface/Painting/Screen/File/Save");
        PressKey(Key::Escape);
        RunSeconds(0.5f);
        EXPECT_TRUE(screen->Object().IsActive()) << "back at the computer, " << part;
    }
    EXPECT_TRUE(collection::CarLook::PaintedBody(firstCar));
    EXPECT_TRUE(collection::CarLook::PaintedCard(firstCar));

    Press("Buttons/Add to cart");
    Press("Title/Cart");
    EXPECT_THAT(Screen(), HasSubstr("20x Mudlark"));
    Click("Player interface/Tablet/Computer/Open program/Programs/Shop/Page/Content/Cart/Buttons/Pay");
    const auto& orders = shopfloor::TruckManager::Instance()->truckOrdersHolder.ordersList;
    ASSERT_EQ(orders.size(), 1u);
    EXPECT_EQ(orders.front().specialId, firstCar);

    core::LevelManager& director = *core::LevelManager::Instance();
    director.SaveGame();
    RunFrames(1);
    Background::Finish();
    ASSERT_TRUE(director.LoadGame(director.CurrentSaveId()));
    RunSeconds(3);
    OpenProgram();
    EXPECT_THAT(Screen(), Not(HasSubstr("Unlock")));
    EXPECT_TRUE(collection::CarLook::PaintedBody(firstCar));
}

}  // namespace
}  // namespace computer
