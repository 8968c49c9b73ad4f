#include "core/LevelManager.h"
#include "core/ScriptableSaver.h"
#include "engine/storage/Background.h"
#include "player/CharacterControllerMotor.h"
#include "player/Player.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "world/PedestrianManager.h"
#include "world/WorldManager.h"

#include <gmock/gmock.h>

using ContinueTest = TestWorld;
using engine::Vec3;
using player::Player;
using testing::HasSubstr;
using testing::Not;

namespace core {
namespace {

/// In the scene, but for the passers-by, who come and go.
std::size_t CountObjects() {
    const engine::SceneObject& street = engine::World::Get().FindFirst<world::PedestrianManager>()->Object();
    return engine::World::Get().FindAll<engine::Transform>(true).size() -
           street.GetComponentsInChildren<engine::Transform>(true).size();
}

}  // namespace

TEST_F(ContinueTest, FromTheTitleBackIntoTheShopAsOneLeftIt) {
    engine::Scenes::Load("menu");
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Continue")));
    Click("Start");
    RunSeconds(2);
    ASSERT_TRUE(Player::LocalPlayer());
    const std::size_t objects = CountObjects();

    ScriptableSaver::Instance()->AddMoney(1234.5);
    ScriptableSaver::Instance()->SetLevel(7);
    world::WorldManager::Instance()->StartNextDay();
    auto& motor = *Player::LocalPlayer()->GetModule<player::CharacterControllerMotor>();
    motor.Teleport({1, 0.05f, 3}, engine::FromEuler({0, 130, 0}));
    RunSeconds(5);
    const std::string screen = Screen();
    EXPECT_THAT(screen, HasSubstr("1734"));
    LevelManager::Instance()->SaveGame();
    RunFrames(1);
    engine::Background::Finish();
    RunSeconds(0.1f);

    LevelManager::Instance()->QuitToMenu();
    RunSeconds(2);
    EXPECT_FALSE(Player::LocalPlayer());
    Click("Continue");
    RunSeconds(5);
    ASSERT_TRUE(Player::LocalPlayer());
    EXPECT_EQ(Screen(), screen);
    const engine::Transform& player = Player::LocalPlayer()->GetTransform();
    EXPECT_LT(glm::distance(player.Position(), Vec3(1, 0, 3)), 0.1f);
    EXPECT_NEAR(player.EulerAngles().y, 130, 0.1f);
    EXPECT_EQ(CountObjects(), objects);
}

}  // namespace core
