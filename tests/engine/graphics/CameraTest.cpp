#include "engine/graphics/Camera.h"
#include "support/TestWorld.h"

namespace engine {
namespace {

class CameraTest : public TestWorld {
protected:
    static VirtualCamera& AddPlace(Vec3 position, float blendTime, int priority = 0) {
        SceneObject& object = World::Get().CreateInactive("Place");
        object.GetTransform().SetPosition(position);
        VirtualCamera& place = object.AddComponent<VirtualCamera>();
        place.blendTime = blendTime;
        place.priority = priority;
        return place;
    }
};

TEST_F(CameraTest, RaysGoThroughWhatTheScreenShows) {
    Camera& camera = CreateObject("Eye").AddComponent<Camera>();
    camera.GetTransform().SetPosition({1, 2, 3});
    camera.GetTransform().SetEulerAngles({10, 130, 0});
    for (const Vec2 pixel : {Vec2(640, 360), Vec2(10, 20), Vec2(1200, 700)}) {
        const Vec3 point = camera.ScreenRay(pixel).At(7);
        EXPECT_LT(glm::distance(Vec2(camera.WorldToScreen(point)), pixel), 0.01f);
        EXPECT_TRUE(camera.Sees(point));
    }
    EXPECT_GT(camera.ScreenRay({640, 700}).direction.y, camera.ScreenRay({640, 20}).direction.y);
    EXPECT_FALSE(camera.Sees(camera.ScreenRay({640, 360}).At(-1)));
}

TEST_F(CameraTest, GoesWhereTheNewestActivePlaceIs) {
    Transform& player = CreateObject("Player").GetTransform();
    Camera& camera = CreateObject("Eye", &player).AddComponent<Camera>();
    camera.followsVirtual = true;
    const auto x = [&] { return camera.GetTransform().Position().x; };

    VirtualCamera& till = AddPlace({10, 0, 0}, 1);
    VirtualCamera& table = AddPlace({20, 0, 0}, 0);
    till.Object().SetActive(true);
    RunSeconds(0.5f);
    EXPECT_NEAR(x(), 5, 0.5);
    RunSeconds(0.6f);
    EXPECT_EQ(x(), 10);
    table.Object().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(x(), 20);

    VirtualCamera& important = AddPlace({30, 0, 0}, 0, 5);
    important.Object().SetActive(true);
    till.Object().SetActive(false);
    till.Object().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(x(), 30);

    for (VirtualCamera* one : {&till, &table, &important}) one->Object().SetActive(false);
    player.SetPosition({-1, 0, 0});
    RunSeconds(1.1f);
    EXPECT_EQ(x(), -1);  // back in its place below the player
    player.SetPosition({-2, 0, 0});
    EXPECT_EQ(x(), -2);
}

}  // namespace
}  // namespace engine
