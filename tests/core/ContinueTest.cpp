#include "business/RentInvoicesManager.h"
#include "collection/PlayerCollectionsManager.h"
#include "computer/orders/OnlineOrderController.h"
#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "customers/checkout/CashierController.h"
#include "customers/staff/WorkersManager.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"
#include "screens/FerrowLogo.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/delivery/TruckManager.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

#include <sstream>

using ContinueTest = TestWorld;
using engine::Vec3;
using player::Player;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace core {
namespace {

std::vector<std::string> SavedThings() {
    std::vector<std::string> names;
    for (const SaveableObject* thing : engine::World::Get().FindAll<SaveableObject>(true))
        names.push_back(thing->Name());
    std::sort(names.begin(), names.end());
    return names;
}

/// In whatever order things were made.
std::vector<std::string> SeenTexts() {
    std::istringstream screen(Screen());
    std::vector<std::string> lines;
    for (std::string line; std::getline(screen, line);)
        if (!line.starts_with("New on the tablet")) lines.push_back(line);  // a notice, which goes by itself
    std::sort(lines.begin(), lines.end());
    return lines;
}

}  // namespace

TEST_F(ContinueTest, FromTheTitleBackIntoTheShopAsOneLeftIt) {
    screens::FerrowLogo::gameOpenedFirstTime = true;
    engine::Scenes::Load("menu");
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Continue")));
    Click("Start");
    RunSeconds(5);
    ASSERT_TRUE(Player::LocalPlayer());
    PressKey(engine::Key::Escape);  // closes the welcome
    const std::vector<std::string> things = SavedThings();
    EXPECT_THAT(things, Contains("Player"));

    ScriptableSaver::Instance()->AddMoney(1234.5);
    ScriptableSaver::Instance()->SetLevel(7);
    business::RentInvoicesManager::Instance()->paymentsDataHolder.payments.front() = {business::PaymentType::Rent, 1};
    world::WorldManager::Instance()->StartNextDay();
    auto& motor = *Player::LocalPlayer()->GetModule<player::CharacterControllerMotor>();
    motor.Teleport({1, 0.05f, 3}, engine::FromEuler({0, 130, 0}));
    RunSeconds(6);
    const std::vector<std::string> texts = SeenTexts();
    EXPECT_THAT(texts, testing::IsSupersetOf({HasSubstr("1,734"), HasSubstr("Your bills are due tonight")}));
    LevelManager::Instance()->SaveGame();
    RunFrames(1);
    engine::Background::Finish();
    RunSeconds(0.1f);

    LevelManager::Instance()->QuitToMenu();
    RunSeconds(2);
    EXPECT_FALSE(Player::LocalPlayer());
    Click("Continue");
    RunSeconds(8);
    ASSERT_TRUE(Player::LocalPlayer());
    EXPECT_THAT(SeenTexts(), testing::ContainerEq(texts));
    const engine::Transform& player = Player::LocalPlayer()->GetTransform();
    EXPECT_LT(glm::distance(player.Position(), Vec3(1, 0, 3)), 0.1f);
    EXPECT_NEAR(player.EulerAngles().y, 130, 0.1f);
    EXPECT_EQ(SavedThings(), things);
}

/// tests/core/shop_day_2.sav was saved by the game as it was before its folders were sorted. Whatever comes later has
/// to bring all of it back.
TEST_F(ContinueTest, AGameOfAnOlderVersionComesBackWhole) {
    screens::FerrowLogo::gameOpenedFirstTime = true;
    engine::WriteFile(SaveLoadManager::GetSavePath() / "Save 2.sav",
                      engine::ReadBytes(engine::DataFolder().parent_path() / "tests/core/shop_day_2.sav"));
    engine::Scenes::Load("menu");
    RunSeconds(0.5f);
    engine::SceneObject& ear = engine::CreateObject("Ear");
    engine::World::Get().KeepThroughScenes(ear);
    int partlyRead = 0, goods = 0, boards = 0;
    LevelManager::onGamePartlyRead.Add(&ear, [&] { ++partlyRead; });
    LevelManager::onGameLoaded.Add(&ear, [&] {  // before anybody moves
        for (const auto* board : engine::World::Get().FindAll<shopfloor::PlaceableInteractInfoBase>(true)) {
            goods += board->placedProductsCount;
            boards += board->placedProductsCount > 0;
        }
    });
    EXPECT_TRUE(LevelManager::Instance()->LoadGame(2));
    RunSeconds(3);
    EXPECT_EQ(partlyRead, 0);
    EXPECT_EQ(std::pair(goods, boards), std::pair(122, 12));

    ASSERT_TRUE(PlayerDatabase::Instance());
    EXPECT_EQ(PlayerDatabase::Instance()->money, engine::Money(4821.5));
    EXPECT_EQ(PlayerDatabase::Instance()->level, 12);
    EXPECT_EQ(world::WorldManager::Instance()->totalDays, 2);
    const auto sum = [](const auto& holder) {
        int all = 0;
        for (const auto& record : holder.collectionsSaveDataList) all += record.count;
        return all;
    };
    const auto& collection = *collection::PlayerCollectionsManager::Instance();
    EXPECT_EQ(sum(collection.carsCollectionsSaveData), 350);
    EXPECT_EQ(sum(collection.skillsCollectionsSaveData), 36);
    EXPECT_EQ(customers::WorkersManager::Instance()->workersSaveDataHolder.allWorkerSaveDataList.size(), 2u);
    const auto& shop = *shopfloor::LinnetController::Instance();
    EXPECT_EQ(shop.cashierList.front()->workerScriptableObjectSpecialId, "juno");
    EXPECT_EQ(shop.customerReports.totalCustomerCount_All, 77);
    EXPECT_EQ(computer::OnlineOrderController::Instance()->orderSaveHolder.orderSaveDataList.size(), 10u);
    EXPECT_EQ(shopfloor::TruckManager::Instance()->truckOrdersHolder.ordersList.size(), 1u);
    EXPECT_TRUE(engine::World::Get().FindDeep("Long log")) << "the camp is newer than that game, and not plundered";
    engine::Scenes::Load("menu");  // closes the welcome
}

}  // namespace core
