#include "core/EventManager.h"
#include "player/PlayerInRoom.h"
#include "player/StuckTeleportController.h"

using namespace engine;

namespace player {
namespace {

/// In the shop as it is, with its furniture.
class ShopTest : public PlayerInRoom {
protected:
    ShopTest() {
        Scenes::Load("shop");
        RunSeconds(0.5f);
    }
    static Transform& Thing(std::string_view name) { return World::Get().FindDeep(name)->GetTransform(); }
    /// Stands there and looks at the middle of what is drawn of a thing.
    void LookFrom(Vec3 place, std::string_view name) {
        const Vec3 way = Thing(name).GetComponent<Collider>()->GetBounds().Center() - (place + up * 1.62f);
        Part<CharacterControllerMotor>().TeleportNew(place, ToEuler(LookRotation(way)), true);
        RunFrames(3);
    }
    static std::string Hovered() {
        const Interactable* thing = Part<InteractionHandler>().Hovered();
        return thing ? thing->Name() : "";
    }
};

TEST_F(ShopTest, CanBeLeftAndUsed) {
    LookFrom({-1, 0, 1.8f}, "Door button");
    EXPECT_EQ(Hovered(), "Door button");
    Tap(Key::E);
    RunSeconds(1.5f);
    PutAt({0, 0, 1.5f}, 180);
    Hold({Key::W}, 2);
    EXPECT_LT(Feet().z, -2);
    PutAt({0, 0, -0.5f}, 0);  // and in again
    Hold({Key::W}, 1.5f);
    EXPECT_GT(Feet().z, 1.5f);

    LookFrom({-3.6f, 0, 6}, "Store door");
    EXPECT_EQ(Hovered(), "Store door");
    const Quat shut = Thing("Store door").Rotation();
    Tap(Key::E);
    RunSeconds(0.2f);
    EXPECT_EQ(Thing("Store door").Rotation(), shut);

    const Vec3 before = Thing("Open carton").Position();
    PutAt(before + Vec3(0, 0, -0.9f));
    Hold({Key::W}, 1);
    EXPECT_GT(glm::distance(Thing("Open carton").Position(), before), 0.7f);
    EXPECT_NEAR(Thing("Open carton").Up().y, 1, 0.01f);
}

TEST_F(ShopTest, HasFirmGroundForStuckPlayers) {
    for (const TownSpawnPoint* point : World::Get().FindAll<TownSpawnPoint>()) {
        const Vec3 place = point->GetTransform().Position();
        PutAt(place + up * 0.5f);
        core::EventManager::StuckTeleportEvent.Raise();
        RunSeconds(0.5f);
        EXPECT_LT(glm::distance(Feet(), place), 0.1f) << point->Name();
        EXPECT_TRUE(Part<CharacterControllerMotor>().IsGrounded());
    }
}

}  // namespace
}  // namespace player
