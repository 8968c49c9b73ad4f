#include "PhysicsTest.h"

using testing::ElementsAre;

namespace engine {
namespace {

/// Walks the way a player does: is drawn to the ground while it stands, falls otherwise.
struct Walker {
    CapsuleMover& mover;
    float fall = 0;
    float longest = 0;     // level way of any one frame, against what was asked for
    float lostGround = 0;  // seconds

    Vec3 Feet() const { return mover.GetTransform().Position(); }

    void Go(Vec3 speed, float seconds, int rate) {
        Time::delta = 1.0f / static_cast<float>(rate);
        for (int i = 0; i < static_cast<int>(std::lround(seconds * static_cast<float>(rate))); ++i) {
            Vec3 way = speed * Time::delta;
            if (mover.IsGrounded()) {
                const auto ground = Physics::Raycast({Feet(), -up}, mover.stepHeight,
                                                     LayerMask::All().Without(LayerMask::Of(mover.Object().Layer())));
                way.y -= ground ? ground->distance : 0.001f;
                fall = 0;
            } else {
                fall += 20 * Time::delta;
                way.y -= fall * Time::delta;
                lostGround += Time::delta;
            }
            const Vec3 before = Feet();
            mover.Move(way);
            const Vec3 gone = Feet() - before;
            longest = std::max(longest, glm::length(Vec2(gone.x, gone.z)) - glm::length(speed) * Time::delta);
        }
    }
};

class MoverTest : public PhysicsTest {
protected:
    static Walker Person(Vec3 feet) {
        SceneObject& object = CreateObject("Person");
        object.SetLayer(Layers::Find("Player"));
        object.GetTransform().SetPosition(feet);
        return {object.AddComponent<CapsuleMover>()};
    }
    static void Floor() { Block({0, -0.5f, 0}, {60, 1, 60}); }
    /// Eight steps of 20 cm up to a landing, from z = 3 on.
    static void Stairs() {
        for (int i = 0; i < 8; ++i)
            Block({0, 0.1f + 0.2f * static_cast<float>(i), 3 + 0.3f * static_cast<float>(i)}, {4, 0.2f, 0.3f});
        Block({0, 0.8f, 8.25f}, {4, 1.6f, 6});
    }
    /// Rises from z = 2 on, 6 m long, 4 m wide.
    static void Slope(float degrees) {
        const Quat turn = FromEuler({-degrees, 0, 0});
        Block(Vec3(0, 0, 2) + turn * Vec3(0, -1, 3), {4, 2, 6}, {-degrees, 0, 0});
    }
};

// The feet stay 2 cm above the ground, and everything 32 cm from the middle. A slope of 30 degrees holds the round end
// of the capsule up by 0.32 / cos 30 - 0.3 = 7 cm.
TEST_F(MoverTest, CoursesEndAlikeAtAnyFrameRate) {
    const struct {
        const char* name;
        std::function<void()> build;
        Vec3 from, speed;
        float seconds;
        Vec3 to;
        bool staysOnGround = true;
        float tolerance = 0.03f;
    } courses[] = {
        {"level ground", [] {}, {0, 0.02f, 0}, {1, 0, 2}, 2, {2, 0.02f, 4}},
        {"up the stairs", Stairs, {0, 0.02f, 0}, {0, 0, 2.5f}, 4, {0, 1.62f, 10}},
        {"down the stairs", Stairs, {0, 1.62f, 9}, {0, 0, -2.5f}, 4, {0, 0.02f, -1}},
        {"up a slope", [] { Slope(30); }, {0, 0.02f, 0}, {0, 0, 2}, 3, {0, 4 * std::tan(pi / 6) + 0.07f, 6}},
        {"down a slope", [] { Slope(30); }, {0, 4 * std::tan(pi / 6) + 0.07f, 6}, {0, 0, -4}, 2, {0, 0.02f, -2}},
        {"not up a steep one", [] { Slope(60); }, {0, 0.02f, 0}, {0, 0, 2}, 3, {0, 0.02f, 1.815f}},
        {"up a kerb",
         [] {
             Block({0, 0.14f, 3}, {4, 0.28f, 2});
         },
         {0, 0.02f, 0},
         {0, 0, 2},
         1.5f,
         {0, 0.3f, 3}},
        {"not up a wall",
         [] {
             Block({0, 0.2f, 3}, {4, 0.4f, 2});
         },
         {0, 0.02f, 0},
         {0, 0, 2},
         3,
         {0, 0.02f, 1.68f}},
        {"along a wall",
         [] {
             Block({0, 1, 3}, {20, 2, 2});
         },
         {0, 0.02f, 1.68f},
         {1, 0, 2},
         3,
         {3, 0.02f, 1.68f}},
        {"along a wall of many pieces, over slabs that don't quite meet",
         [] {
             for (int i = 0; i < 12; ++i) {
                 Block({0.5f * static_cast<float>(i), 1, 3}, {0.5f, 2, 2});
                 Block({0.5f * static_cast<float>(i), i % 2 ? 0.003f : 0, 0}, {0.5f, 0.01f, 4});
             }
         },
         {0, 0.02f, 1.68f},
         {1, 0, 2},
         3,
         {3, 0.028f, 1.68f}},
        {"into a corner",
         [] {
             Block({0, 1, 3}, {20, 2, 2});
             Block({3, 1, 0}, {2, 2, 20});
         },
         {0, 0.02f, 0},
         {1, 0, 2},
         4,
         {1.68f, 0.02f, 1.68f}},
        {"between a wall and a steep slope",
         [] {
             Block({1.33f, 1, 5}, {2, 2, 20});
             Block({-1.3f, 0, 5}, {1.5f, 1.5f, 20}, {0, 0, 30});
         },
         {0, 0.02f, 0},
         {1, 0, 2},
         3,
         {0.01f, 0.02f, 6}},
        {"under a lintel",
         [] {
             Block({0, 2.5f, 3}, {4, 1.3f, 0.3f});
         },
         {0, 0.02f, 0},
         {0, 0, 2},
         3,
         {0, 0.02f, 6}},
        {"not under a low board",
         [] {
             Block({0, 2, 3}, {4, 1, 2});
         },
         {0, 0.02f, 0},
         {0, 0, 2},
         3,
         {0, 0.02f, 1.68f}},
        {"off a ledge",
         [] {
             Block({0, 1, 0}, {4, 2, 4});
         },
         {0, 2.02f, 0},
         {0, 0, 2},
         3,
         {0, 0.02f, 6},
         false},
        {"round a column",
         [] {
             Thing<CapsuleCollider>("Column", {0.1f, 1, 3}, [](CapsuleCollider& c) { c.SetRadius(0.4f); });
         },
         {0, 0.02f, 0},
         {0, 0, 2},
         4,
         {-0.61f, 0.02f, 6.75f},
         true,
         0.06f},
    };
    for (const auto& course : courses)
        for (const int rate : {20, 60, 240}) {
            SCOPED_TRACE(std::string(course.name) + " at " + std::to_string(rate));
            World::Get().Clear();
            Floor();
            course.build();
            Walker walker = Person(course.from);
            walker.mover.Move({0, -0.001f, 0});
            ASSERT_TRUE(walker.mover.IsGrounded());
            walker.Go(course.speed, course.seconds, rate);
            EXPECT_THAT(walker.Feet(), NearTo(course.to, course.tolerance));
            EXPECT_LT(walker.longest, 1e-3f) << "jumped ahead";
            EXPECT_TRUE(!course.staysOnGround || walker.lostGround == 0) << walker.lostGround << " s in the air";
            const Vec3 end = walker.Feet();
            walker.Go(Vec3(0), 0.5f, rate);
            EXPECT_EQ(walker.Feet(), end) << "drifts";
            EXPECT_EQ(walker.mover.Velocity(), Vec3(0));
        }
}

TEST_F(MoverTest, TellsWhatItTouchedInOrder) {
    Floor();
    Block({0, 1, 3}, {20, 2, 2}).Object().SetName("Wall");
    Block({0, 2.5f, 0}, {20, 1, 20}).Object().SetName("Ceiling");
    const struct {
        const char* name;
        Vec3 from, way;
        int touched;
        std::vector<std::string> contacts;
    } cases[] = {
        {"stands", {0, 0.02f, 0}, {0, -0.001f, 0}, CapsuleMover::Below, {"Block"}},
        {"floats a little", {0, 0.1f, 0}, {0, -0.001f, 0}, 0, {}},
        {"lands", {0, 0.1f, 0}, {0, -0.2f, 0}, CapsuleMover::Below, {"Block"}},
        {"jumps", {0, 0.02f, 0}, {0, 0.05f, 0}, 0, {}},
        {"jumps against the ceiling", {0, 0.02f, 0}, {0, 1, 0}, CapsuleMover::Above, {"Ceiling"}},
        {"walks against the wall",
         {0, 0.02f, 1.6f},
         {0, -0.02f, 1},
         CapsuleMover::Side | CapsuleMover::Below,
         {"Wall", "Block"}},
        {"jumps into the corner above",
         {0, 0.02f, 1.6f},
         {0, 1, 1},
         CapsuleMover::Side | CapsuleMover::Above,
         {"Ceiling", "Wall"}},
        {"leaves the wall", {0, 0.02f, 1.68f}, {0, -0.001f, -0.1f}, CapsuleMover::Below, {"Block"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Walker walker = Person(c.from);
        EXPECT_EQ(walker.mover.Move(c.way), c.touched);
        std::vector<std::string> contacts;
        for (const auto& contact : walker.mover.Contacts()) contacts.push_back(contact.collider->Name());
        EXPECT_EQ(contacts, c.contacts);
        World::Get().DestroyNow(&walker.mover.Object());
    }
}

TEST_F(MoverTest, GroundNormalsAreThoseOfTheSurface) {
    Floor();
    Block({0, 0.1f, 3}, {4, 0.2f, 2});
    Slope(30);
    Walker edge = Person({0, 0.5f, 1.85f});  // half over the edge of the step
    edge.Go(Vec3(0), 1, 60);
    EXPECT_THAT(edge.mover.Contacts().back().normal, NearTo(up));
    Walker slope = Person({0, 3, 5});
    slope.Go(Vec3(0), 1, 60);
    EXPECT_THAT(slope.mover.Contacts().back().normal, NearTo(FromEuler({-30, 0, 0}) * up));
}

TEST_F(MoverTest, SlidesOffWhatIsTooSteep) {
    Floor();
    Slope(60);
    Walker walker = Person({0, 4, 3.5f});
    walker.Go(Vec3(0), 0.5f, 60);
    EXPECT_FALSE(walker.mover.IsGrounded());  // or one could jump up along it
    walker.Go(Vec3(0), 2, 60);
    EXPECT_TRUE(walker.mover.IsGrounded());
    EXPECT_NEAR(walker.Feet().y, 0.02f, 1e-3f);
    EXPECT_LT(walker.Feet().z, 1.9f);
}

TEST_F(MoverTest, MovingThingsCarryItUpAndPushItAside) {
    Transform& lift = Block({0, -0.5f, 0}, {4, 1, 4}).GetTransform();
    Walker walker = Person({0, 0.02f, 0});
    for (const float speed : {1.0f, -1.0f})
        for (int i = 0; i < 60; ++i) {
            lift.Translate({0, speed / 60, 0});
            walker.Go(Vec3(0), 1.0f / 60, 60);
            EXPECT_TRUE(walker.mover.IsGrounded());
            EXPECT_NEAR(walker.Feet().y, lift.Position().y + 0.5f, 0.025f);
        }
    Transform& wall = Block({-2, 1, 0}, {1, 2, 4}).GetTransform();
    for (int i = 0; i < 60; ++i) {
        wall.Translate({0.03f, 0, 0});
        walker.Go(Vec3(0), 1.0f / 60, 60);
    }
    EXPECT_NEAR(walker.Feet().x, -2 + 1.8f + 0.5f + 0.31f, 0.02f);
}

TEST_F(MoverTest, CrouchesTeleportsAndIsSwitchedOff) {
    Floor();
    Block({0, 1.8f, 3}, {4, 1, 2});  // leaves 1.3 m
    Walker walker = Person({0, 0.02f, 0});
    walker.Go({0, 0, 2}, 2, 60);
    EXPECT_LT(walker.Feet().z, 1.7f);
    walker.mover.SetHeight(1);
    EXPECT_NEAR(walker.Feet().y, 0.02f, 1e-4f);
    EXPECT_NEAR(walker.mover.GetBounds().max.y, 1.02f, 1e-3f);
    walker.Go({0, 0, 2}, 0.75f, 60);
    EXPECT_NEAR(walker.Feet().z, 1.68f + 1.5f, 0.02f);

    walker.mover.GetTransform().SetPosition({10, 0.02f, 0});
    walker.mover.Move({0, -0.001f, 0.1f});
    EXPECT_THAT(walker.Feet(), NearTo(Vec3(10, 0.02f, 0.1f)));
    EXPECT_NEAR(walker.mover.Velocity().z, 0.1f * 60, 0.01f);
    EXPECT_NEAR(walker.mover.Velocity().x, 0, 1e-3f) << "the teleport was no movement";

    walker.mover.SetEnabled(false);
    EXPECT_EQ(walker.mover.Move({0, -0.001f, 1}), 0);
    EXPECT_THAT(walker.Feet(), NearTo(Vec3(10, 0.02f, 0.1f)));
}

TEST_F(MoverTest, OnlySolidThingsOfOthersAreInTheWay) {
    Floor();
    Walker walker = Person({0, 0.02f, 0});
    Block({0, 1, 1}, {4, 2, 1}).SetTrigger(true);
    Block({0, 1, 2}, {4, 2, 1}).Object().SetLayer(Layers::Find("Customer"));  // players and customers pass
    Physics::IgnoreCollision(walker.mover, Block({0, 1, 3}, {4, 2, 1}));
    Block({0, 1, 0.4f}, {0.3f, 0.3f, 0.3f}).GetTransform().SetParent(&walker.mover.GetTransform());  // in its hands
    Block({0, 1, 5}, {4, 2, 1});
    walker.Go({0, 0, 2}, 4, 60);
    EXPECT_NEAR(walker.Feet().z, 4.18f, 0.01f);
}

/// Pushes crates as CapsuleMover.h suggests.
class Pusher : public Component {
public:
    Vec3 velocity{0, 0, 2};
    float roughest = 0;  // change of its speed from one frame to the next, metres a second
    bool pushing = false;

private:
    void EachFrame() override {
        CapsuleMover& mover = *GetComponent<CapsuleMover>();
        const float before = mover.Velocity().z;
        mover.Move(velocity * Time::delta - up * 0.02f);
        if (pushing) roughest = std::max(roughest, std::abs(mover.Velocity().z - before));
        for (const CapsuleMover::Contact& contact : mover.Contacts())
            if (Rigidbody* crate = contact.collider->Body()) {
                const float slower = glm::dot(velocity - crate->Velocity(), contact.direction);
                const float newtons = std::clamp(slower * crate->Mass() * 20, 0.0f, 300.0f);
                crate->AddForce(contact.direction * (newtons * Time::delta), ForceMode::Impulse);
            }
    }
};

TEST_F(MoverTest, PushesACrateOnlyIfItsOwnerDoes) {
    Floor();
    Rigidbody& crate = Crate({0, 0.3f, 1.5f}, 0.6f);
    Walker walker = Person({0, 0.02f, 0});
    RunSeconds(1);
    walker.Go({0, 0, 2}, 1, 60);
    RunSeconds(1);
    EXPECT_EQ(crate.Velocity(), Vec3(0));
    EXPECT_NEAR(crate.GetTransform().Position().z, 1.5f, 1e-3f);

    Pusher& pusher = walker.mover.Object().AddComponent<Pusher>();
    RunSeconds(1.5f, 1 / 60.0f);
    pusher.pushing = true;
    RunSeconds(1, 1 / 60.0f);
    EXPECT_GT(crate.GetTransform().Position().z, 4);
    EXPECT_NEAR(crate.GetTransform().Position().z - walker.Feet().z, 0.62f, 0.02f);
    EXPECT_LT(pusher.roughest, 0.1f) << "stutters";
}

}  // namespace
}  // namespace engine
