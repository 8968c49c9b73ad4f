#include "PhysicsTest.h"

namespace engine {
namespace {

/// Walks the way a player does: is drawn to the ground while it stands, falls otherwise.
struct Walker {
    CapsuleMover& mover;
    float fall = 0;

    void Go(Vec3 speed, float seconds, int rate) {
        Time::delta = 1.0f / static_cast<float>(rate);
        for (int i = 0; i < static_cast<int>(std::lround(seconds * static_cast<float>(rate))); ++i) {
            Vec3 way = speed * Time::delta;
            if (mover.IsGrounded()) {
                const auto ground = Physics::Raycast({mover.GetTransform().Position(), -up}, mover.stepHeight,
                                                     LayerMask::All().Without(LayerMask::Of(mover.Object().Layer())));
                way.y -= ground ? ground->distance : 0.001f;
                fall = 0;
            } else {
                fall += 20 * Time::delta;
                way.y -= fall * Time::delta;
            }
            mover.Move(way);
        }
    }
};

class MoverTest : public PhysicsTest {
protected:
    static Walker Person(Vec3 feet) {
        SceneObject& object = CreateObject("Person");
        object.SetLayer(1);
        object.GetTransform().SetPosition(feet);
        return {object.AddComponent<CapsuleMover>()};
    }
};

TEST_F(MoverTest, ClimbsStairsAlikeAtAnyFrameRate) {
    Block({0, -0.5f, 0}, {100, 1, 100});
    for (int i = 0; i < 8; ++i)
        Block({0, 0.1f + 0.2f * static_cast<float>(i), 3 + 0.3f * static_cast<float>(i)}, {4, 0.2f, 0.3f});
    Block({0, 0.8f, 8.4f}, {4, 1.6f, 6});
    for (const int rate : {20, 60, 240}) {
        Walker walker = Person({0, 0.5f, 0});
        walker.Go({0, 0, 0}, 0.5f, rate);
        walker.Go({0, 0, 2.5f}, 4, rate);
        EXPECT_THAT(walker.mover.GetTransform().Position(), NearTo(Vec3(0, 1.62f, 10), 0.01f)) << rate;
        World::Get().DestroyNow(&walker.mover.Object());
    }
}

}  // namespace
}  // namespace engine
