#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"
#include "screens/FerrowLogo.h"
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
    const std::vector<std::string> things = SavedThings();
    EXPECT_THAT(things, Contains("Player"));

    ScriptableSaver::Instance()->AddMoney(1234.5);
    ScriptableSaver::Instance()->SetLevel(7);
    world::WorldManager::Instance()->StartNextDay();
    auto& motor = *Player::LocalPlayer()->GetModule<player::CharacterControllerMotor>();
    motor.Teleport({1, 0.05f, 3}, engine::FromEuler({0, 130, 0}));
    RunSeconds(5);
    const std::vector<std::string> texts = SeenTexts();
    EXPECT_THAT(texts, Contains(HasSubstr("1,734")));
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
    EXPECT_THAT(SeenTexts(), testing::ContainerEq(texts));
    const engine::Transform& player = Player::LocalPlayer()->GetTransform();
    EXPECT_LT(glm::distance(player.Position(), Vec3(1, 0, 3)), 0.1f);
    EXPECT_NEAR(player.EulerAngles().y, 130, 0.1f);
    EXPECT_EQ(SavedThings(), things);
}

}  // namespace core
