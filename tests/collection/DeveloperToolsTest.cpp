#include "collection/CarLook.h"
#include "collection/developer/BrandRaritySimulator.h"
#include "collection/developer/CarModels.h"
#include "collection/developer/CardOpenTest.h"
#include "engine/graphics/Model.h"
#include "player/PlayerInRoom.h"

#include <gmock/gmock.h>

using namespace engine;

namespace collection {
namespace {

using DeveloperTools = player::PlayerInRoom;

bool Logged(std::string_view text) {
    return std::ranges::any_of(RecentLog(),
                               [&](const LogLine& line) { return line.text.find(text) != std::string::npos; });
}

TEST_F(DeveloperTools, CountWhatBoxesWouldHold) {
    auto& simulator = Instantiate(*Template::Find("cards/developer_tools")).Need<BrandRaritySimulator>();
    simulator.Simulate();
    int sum = 0;
    for (const auto& [rarity, count] : simulator.rarityCounts) sum += count;
    EXPECT_EQ(sum, 7500);
    EXPECT_GT(simulator.rarityCounts[core::RarityValue::COMMON], simulator.rarityCounts[core::RarityValue::EPIC]);
    EXPECT_TRUE(Logged("----- Basic"));

    simulator.boxPackagesSpeacialID = {101, 102, 101, 103, 101};
    simulator.FindRepeats();
    EXPECT_TRUE(Logged("ID 101 appears **3 times**. It's getting frequent."));
    EXPECT_FALSE(Logged("ID 102 appears"));
}

TEST_F(DeveloperTools, OpenABagOfCardsBeforeTheEyes) {
    EnterShop();
    auto& trial = *World::Get().FindFirst<CardOpenTest>();
    const SceneObject& bag = *World::Get().FindDeep("Bag");
    trial.OpenTest();
    RunSeconds(2);
    trial.OpenTest();  // once more, before it has ended
    RunSeconds(3);
    EXPECT_TRUE(bag.IsActive());
    RunSeconds(7);
    EXPECT_FALSE(bag.IsActive());
}

TEST_F(DeveloperTools, SaveTheShapeOfACarAndOpenItAgain) {
    auto& models = *Instantiate(*Template::Find("cards/developer_tools")).GetComponentInChildren<CarModels>(true);
    RunFrames(1);
    models.Save(205);
    models.Open(205);
    const SceneObject& opened = *World::Get().FindDeep("Opened");
    const Vec3 size = Shapes::Get(CarLook::Loose(205))->GetBounds().Size();
    const auto parts = opened.GetComponentsInChildren<Model>();
    ASSERT_FALSE(parts.empty());
    Bounds whole;
    for (const Model* part : parts) whole.Include(part->LocalBounds());
    EXPECT_LT(glm::distance(whole.Size(), size), 0.001f);
    EXPECT_THROW(models.Save(4711), std::invalid_argument);
    EXPECT_THROW(models.Open(101), std::invalid_argument);
}

}  // namespace
}  // namespace collection
