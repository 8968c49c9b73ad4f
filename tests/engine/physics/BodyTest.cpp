#include "PhysicsTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace engine {
namespace {

std::vector<std::string> told;
std::vector<std::string> Told() { return std::exchange(told, {}); }

/// Notes what the physics tells its object.
class Listener : public Component {
public:
    std::function<void(Collider&)> whenEntered;
    float speed = 0;
    Vec3 normal{0};

private:
    void Note(const char* what, const Collider& other) { told.push_back(Name() + " " + what + " " + other.Name()); }
    void WhenTriggerEntered(Collider& other) override {
        Note("met", other);
        if (whenEntered) whenEntered(other);
    }
    void WhenTriggerStayed(Collider& other) override { Note("has", other); }
    void WhenTriggerLeft(Collider& other) override { Note("lost", other); }
    void WhenHit(const Collision& hit) override {
        Note("hit", *hit.other);
        speed = hit.Speed();
        normal = hit.points.at(0).normal;
    }
    void WhenContactEnded(const Collision& hit) override { Note("left", *hit.other); }
};

class BodyTest : public PhysicsTest {
protected:
    BodyTest() { told.clear(); }

    static SceneObject& Sensor(std::string name, Vec3 place, bool trigger, bool body) {
        return Thing<BoxCollider>(std::move(name), place,
                                  [&](BoxCollider& box) {
                                      box.SetTrigger(trigger);
                                      box.Object().AddComponent<Listener>();
                                      if (body) box.Object().AddComponent<Rigidbody>().SetKinematic(true);
                                  })
            .Object();
    }
};

TEST_F(BodyTest, ThingsFallRestAndFallAsleep) {
    Block({0, -0.5f, 0}, {20, 1, 20});
    std::vector<Rigidbody*> stack;
    for (int i = 0; i < 5; ++i)
        stack.push_back(&Crate({0.02f * static_cast<float>(i % 2), 0.3f + 0.55f * static_cast<float>(i), 0}, 0.5f));
    RunSeconds(0.2f);
    EXPECT_LT(stack[4]->Velocity().y, -0.5f);
    RunSeconds(5);
    for (std::size_t i = 0; i < stack.size(); ++i) {
        EXPECT_TRUE(stack[i]->IsAsleep()) << i;
        EXPECT_EQ(stack[i]->Velocity(), Vec3(0));
        EXPECT_EQ(stack[i]->AngularVelocity(), Vec3(0));
        EXPECT_NEAR(stack[i]->GetTransform().Position().y, 0.25f + 0.5f * static_cast<float>(i), 0.01f);
    }
    const unsigned version = stack[4]->GetTransform().Version();
    RunFrames(5, 0.013f);
    EXPECT_EQ(stack[4]->GetTransform().Version(), version) << "what sleeps costs nothing";
    World::Get().DestroyNow(&stack[0]->Object());
    RunSeconds(2);
    EXPECT_NEAR(stack[4]->GetTransform().Position().y, 1.75f, 0.02f) << "what stood on it comes down";
}

TEST_F(BodyTest, FastThinThingsDontPassThroughOthers) {
    Block({0, -0.05f, 0}, {20, 0.1f, 20});
    Block({0, 0.7f, 0}, {2, 0.04f, 2});  // the top of a table
    Block({3, 1, 0}, {0.1f, 2, 4});
    auto plank = std::make_shared<Mesh>();
    for (int i = 0; i < 8; ++i)
        plank->vertices.emplace_back().position = {i & 1 ? 0.45f : -0.45f, i & 2 ? 0.014f : -0.014f,
                                                   i & 4 ? 0.07f : -0.07f};
    plank->indices = {0, 1, 2, 3, 4, 5, 5, 6, 7};
    for (int i = 0; i < 16; ++i) {
        SceneObject& board = World::Get().CreateInactive("Board");
        board.GetTransform().SetPositionAndRotation({0, 2.5f + 0.1f * static_cast<float>(i), 0},
                                                    FromEuler({5.0f * static_cast<float>(i), 0, 0}));
        if (i % 2) board.AddComponent<MeshCollider>().SetMesh(plank);
        else board.AddComponent<BoxCollider>().SetSize({0.9f, 0.04f, 0.2f});
        Rigidbody& body = board.AddComponent<Rigidbody>();
        board.SetActive(true);
        RunSeconds(2);
        EXPECT_GT(board.GetTransform().Position().y, 0.7f) << i;
        board.GetTransform().SetPosition({2, 1.2f, 0});
        body.SetVelocity({12, 0, 0});
        RunSeconds(2);
        EXPECT_LT(board.GetTransform().Position().x, 3) << i;
        EXPECT_GT(board.GetTransform().Position().y, 0) << i;
        World::Get().DestroyNow(&board);
    }
}

TEST_F(BodyTest, ForcesDoWhatTheySay) {
    const struct {
        const char* name;
        std::function<void(Rigidbody&)> push;
        Vec3 velocity, spin;
    } cases[] = {
        {"a force acts for one step",
         [](Rigidbody& b) {
             b.AddForce({100, 0, 0});
         },
         {1, 0, 0},
         Vec3(0)},
        {"an impulse at once",
         [](Rigidbody& b) {
             b.AddForce({0, 0, 4}, ForceMode::Impulse);
         },
         {0, 0, 2},
         Vec3(0)},
        // A cube of 1 m and 2 kg resists turning with 1/3. A push forward at its right turns it the way a left-handed
        // space calls negative.
        {"beside the middle",
         [](Rigidbody& b) {
             b.AddForceAt({0, 0, 1}, b.GetTransform().Position() + right * 0.5f, ForceMode::Impulse);
         },
         {0, 0, 0.5f},
         {0, -1.5f, 0}},
        {"a torque",
         [](Rigidbody& b) {
             b.AddTorque({0, 1, 0}, ForceMode::Impulse);
         },
         Vec3(0),
         {0, 3, 0}},
        {"frozen along x and about y",
         [](Rigidbody& b) {
             b.Freeze(Rigidbody::PositionX | Rigidbody::RotationY);
             b.AddForce({5, 0, 2}, ForceMode::Impulse);
             b.AddTorque({0, 1, 0}, ForceMode::Impulse);
         },
         {0, 0, 1},
         Vec3(0)},
        {"no faster than it may turn",
         [](Rigidbody& b) {
             b.SetAngularVelocity({0, 50, 0});
         },
         Vec3(0),
         {0, 7, 0}},
        {"kinematic",
         [](Rigidbody& b) {
             b.SetKinematic(true);
             b.AddForce({5, 0, 2}, ForceMode::Impulse);
         },
         Vec3(0), Vec3(0)},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Rigidbody& body = Crate({0, 50, 0});
        body.SetMass(2);
        body.SetGravity(false);
        body.angularDrag = 0;
        c.push(body);
        RunFrames(1);
        EXPECT_THAT(body.Velocity(), NearTo(c.velocity, 0.02f));
        EXPECT_THAT(body.AngularVelocity(), NearTo(c.spin, 0.02f));
        World::Get().DestroyNow(&body.Object());
    }
}

TEST_F(BodyTest, TurningIsClockwiseSeenFromAbove) {
    Rigidbody& body = Crate({0, 50, 0});
    body.SetGravity(false);
    body.angularDrag = 0;
    body.SetAngularVelocity({0, pi / 2, 0});
    RunSeconds(1);
    EXPECT_THAT(body.GetTransform().Forward(), NearTo(right, 0.04f));
}

TEST_F(BodyTest, ItsCollidersMakeOneThing) {
    Block({0, -0.5f, 0}, {20, 1, 20});
    // A table whose origin is at its feet, of a board and one heavy foot below each end.
    Rigidbody& table = Thing<Rigidbody>("Table", {0, 1, 0}, [](Rigidbody& body) {
        for (const Vec3 center : {Vec3(0, 1, 0), Vec3(-0.9f, 0.45f, 0), Vec3(0.9f, 0.45f, 0)}) {
            BoxCollider& part = CreateObject("Part", &body.GetTransform()).AddComponent<BoxCollider>();
            part.SetCenter(center);
            part.SetSize(center.x == 0 ? Vec3(2, 0.2f, 1) : Vec3(0.2f, 0.9f, 1));
        }
    });
    RunSeconds(3);
    EXPECT_TRUE(table.IsAsleep());
    EXPECT_NEAR(table.GetTransform().Position().y, 0, 0.01f);
    EXPECT_GT(table.GetTransform().Up().y, 0.999f);
    const auto hit = Physics::Raycast({{0, 5, 0}, -up}, 10);
    EXPECT_EQ(hit->collider->Body(), &table);
    EXPECT_FALSE(Physics::Raycast({{0, 0.5f, -5}}, 10)) << "one can see through below the board";
    table.GetTransform().SetPosition({5, 3, 0});  // carried off
    EXPECT_NEAR(Physics::Raycast({{5, 10, 0}, -up}, 20)->point.y, 4.1f, 0.01f);
    RunSeconds(3);
    EXPECT_NEAR(table.GetTransform().Position().y, 0, 0.01f);
}

TEST_F(BodyTest, SurfacesSlideAndBounce) {
    Block({0, -0.5f, 0}, {100, 1, 100});
    const auto slide = [&](float friction) {
        Rigidbody& body = Crate({0, 0.25f, 0}, 0.5f);
        body.GetComponent<Collider>()->friction = friction;
        body.SetVelocity({3, 0, 0});
        RunSeconds(3);
        const float way = body.GetTransform().Position().x;
        World::Get().DestroyNow(&body.Object());
        return way;
    };
    // v squared / (2 * friction * gravity), with the mean of the two frictions
    EXPECT_NEAR(slide(0.6f), 9 / (2 * 0.6f * 9.81f), 0.1f);
    EXPECT_NEAR(slide(0), 9 / (2 * 0.3f * 9.81f), 0.2f);

    Rigidbody& ball = Thing<Rigidbody>(
        "Ball", {0, 2.5f, 0}, [](Rigidbody& body) { body.Object().AddComponent<SphereCollider>().bounce = 0.8f; });
    float highest = 0;
    RunSeconds(0.8f);  // it has met the floor after 0.64 s
    for (int i = 0; i < 50; ++i) {
        RunFrames(1);
        highest = std::max(highest, ball.GetTransform().Position().y);
    }
    EXPECT_NEAR(highest, 0.5f + 2 * 0.8f * 0.8f, 0.15f);

    Rigidbody& marble = Thing<Rigidbody>("Marble", {0, 0.02f, 5}, [](Rigidbody& body) {
        body.Object().AddComponent<SphereCollider>().SetRadius(0.02f);
    });
    marble.SetVelocity({0.3f, 0, 0});
    RunSeconds(2);
    EXPECT_TRUE(marble.IsAsleep()) << "rolls for ever";
}

TEST_F(BodyTest, HitsTellHowHardAndWhere) {
    Block({0, -0.5f, 0}, {20, 1, 20}).Object().SetName("Floor");
    Rigidbody& crate = Crate({0, 1.5f, 0});
    Listener& listener = crate.Object().AddComponent<Listener>();
    RunSeconds(3);
    EXPECT_THAT(Told(), ElementsAre("Crate hit Floor"));
    EXPECT_NEAR(listener.speed, std::sqrt(2 * 9.81f * 1), 0.2f);
    EXPECT_THAT(listener.normal, NearTo(up));
    crate.AddForce({0, 5, 0}, ForceMode::Impulse);
    RunSeconds(0.2f);
    EXPECT_THAT(Told(), ElementsAre("Crate left Floor"));
}

TEST_F(BodyTest, LayersAndIgnoredPairsPassThrough) {
    BoxCollider& floor = Block({0, -0.5f, 0}, {20, 1, 20});
    Rigidbody& ignoring = Crate({0, 0.6f, 0});
    Rigidbody& ghost = Crate({3, 0.6f, 0});
    Rigidbody& solid = Crate({-3, 0.6f, 0});
    const int customer = Layers::Find("Customer"), worker = Layers::Find("Worker");
    ASSERT_FALSE(Layers::Collide(customer, worker));
    RunSeconds(2);  // also ends contacts that exist already
    Physics::IgnoreCollision(floor, *ignoring.GetComponent<Collider>());
    floor.Object().SetLayer(customer);
    ghost.Object().SetLayer(worker);
    RunSeconds(1);
    EXPECT_LT(ignoring.GetTransform().Position().y, -1);
    EXPECT_LT(ghost.GetTransform().Position().y, -1);
    EXPECT_NEAR(solid.GetTransform().Position().y, 0.5f, 0.01f);
}

TEST_F(BodyTest, KinematicThingsPush) {
    Block({0, -0.5f, 0}, {20, 1, 20});
    Rigidbody& crate = Crate({0, 0.5f, 0});
    SceneObject& door = Sensor("Door", {-2, 0.6f, 0}, false, true);
    RunSeconds(2);
    for (int i = 0; i < 100; ++i) {
        door.GetTransform().Translate({0.02f, 0, 0}, true);
        RunFrames(1);
    }
    EXPECT_NEAR(crate.GetTransform().Position().x, 1, 0.1f);
    EXPECT_NEAR(door.GetTransform().Position().x, 0, 1e-4f) << "itself it gives no way";
}

TEST_F(BodyTest, TriggersTellBothSides) {
    const struct {
        const char* name;
        bool probeTrigger, probeBody, otherTrigger, otherBody;
        bool heard;
    } cases[] = {
        {"a kinematic probe meets a wall", true, true, false, false, true},
        {"a kinematic thing enters a fixed trigger", false, true, true, false, true},
        {"two kinematic things", true, true, false, true, true},
        {"two triggers", true, true, true, false, true},
        {"neither has a body", true, false, false, false, false},
        {"no trigger", false, true, false, true, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        SceneObject& other = Sensor("other", {0, 0, 0}, c.otherTrigger, c.otherBody);
        SceneObject& probe = Sensor("probe", {3, 0, 0}, c.probeTrigger, c.probeBody);
        RunFrames(2);
        EXPECT_THAT(Told(), IsEmpty());
        probe.GetTransform().SetPosition({0.9f, 0, 0});
        RunFrames(1);
        const auto both = [&](const std::string& what) {
            return c.heard ? testing::Matcher<std::vector<std::string>>(
                                 testing::UnorderedElementsAre("probe " + what + " other", "other " + what + " probe"))
                           : testing::Matcher<std::vector<std::string>>(IsEmpty());
        };
        EXPECT_THAT(Told(), both("met"));
        RunFrames(1);
        EXPECT_THAT(Told(), both("has"));
        probe.GetTransform().SetPosition({3, 0, 0});
        RunFrames(1);
        EXPECT_THAT(Told(), both("lost"));
        World::Get().DestroyNow(&probe);
        World::Get().DestroyNow(&other);
    }
}

TEST_F(BodyTest, TriggersNoticeSwitchingAndDestruction) {
    SceneObject& zone = Sensor("zone", {0, 0, 0}, true, false);
    SceneObject& thing = Sensor("thing", {0, 0, 0}, false, true);
    RunFrames(1);
    EXPECT_THAT(Told(), testing::Contains("zone met thing"));
    const struct {
        const char* name;
        std::function<void()> end, begin;
    } cases[] = {
        {"trigger collider", [&] { zone.GetComponent<Collider>()->SetEnabled(false); },
         [&] { zone.GetComponent<Collider>()->SetEnabled(true); }},
        {"trigger object", [&] { zone.SetActive(false); }, [&] { zone.SetActive(true); }},
        {"the thing in it", [&] { thing.SetActive(false); }, [&] { thing.SetActive(true); }},
        {"no longer a trigger", [&] { zone.GetComponent<Collider>()->SetTrigger(false); },
         [&] { zone.GetComponent<Collider>()->SetTrigger(true); }},
        {"its layer",
         [&] {
             zone.SetLayer(Layers::Find("Customer"));
             thing.SetLayer(Layers::Find("Worker"));
         },
         [&] { zone.SetLayer(0); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Told();
        c.end();
        RunFrames(1);
        EXPECT_THAT(Told(), testing::AnyOf(testing::Contains("zone lost thing"), testing::Contains("thing lost zone")));
        c.begin();
        RunFrames(1);
        EXPECT_THAT(Told(), testing::Contains("zone met thing"));
    }
    Told();
    Destroy(&thing);
    RunFrames(1);
    EXPECT_THAT(Told(), testing::Contains("zone lost thing"));
}

TEST_F(BodyTest, AListenerMayDestroyWhatEntered) {
    SceneObject& pit = Sensor("pit", {0, 0, 0}, true, false);
    pit.GetComponent<Listener>()->whenEntered = [](Collider& other) { World::Get().DestroyNow(&other.Object()); };
    for (int i = 0; i < 3; ++i) Crate({0, 0, 0});
    Sensor("second pit", {0, 0, 0}, true, false);
    RunFrames(2);
    EXPECT_EQ(World::Get().Find("Crate"), nullptr);
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 0}, 1).size(), 2u);
}

TEST_F(BodyTest, MeshesAreStoodOnAndFallAsTheirHull) {
    auto floor = std::make_shared<Mesh>();
    for (const Vec3 corner : {Vec3(-9, 0, -9), Vec3(-9, 0, 9), Vec3(9, 0, 9), Vec3(9, 0, -9)}) {
        floor->vertices.emplace_back().position = corner;
    }
    floor->indices = {0, 1, 2, 0, 2, 3};
    Thing<MeshCollider>("Floor", {0, 0, 0}, [&](MeshCollider& mesh) { mesh.SetMesh(floor); });
    auto cone = std::make_shared<Mesh>();
    for (const Vec3 corner : {Vec3(0, 1, 0), Vec3(-1, 0, -1), Vec3(-1, 0, 1), Vec3(1, 0, 1), Vec3(1, 0, -1)}) {
        cone->vertices.emplace_back().position = corner;
    }
    cone->indices = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1, 1, 3, 2, 1, 4, 3};
    Rigidbody& body = Thing<Rigidbody>(
        "Pyramid", {0, 1, 0}, [&](Rigidbody& pyramid) { pyramid.Object().AddComponent<MeshCollider>().SetMesh(cone); });
    Rigidbody& crate = Crate({4, 1, 0});
    RunSeconds(3);
    EXPECT_TRUE(body.IsAsleep());
    EXPECT_NEAR(body.GetTransform().Position().y, 0, 0.02f);
    EXPECT_GT(body.GetTransform().Up().y, 0.999f);
    EXPECT_NEAR(crate.GetTransform().Position().y, 0.5f, 0.01f);
    EXPECT_NEAR(Physics::Raycast({{0.1f, 5, 0.02f}, -up}, 9)->point.y, 0.9f, 0.02f);
}

TEST_F(BodyTest, OddNumbersDoNoHarm) {
    const float endless = std::numeric_limits<float>::infinity(), none = std::numeric_limits<float>::quiet_NaN();
    Block({0, -0.5f, 0}, {20, 1, 20});
    for (const Vec3 size : {Vec3(0), Vec3(-1), Vec3(1e-6f), Vec3(1, 0, 1)}) {
        Crate({0, 1, 0}).GetComponent<BoxCollider>()->SetSize(size);
    }
    for (const float place : {1e30f, endless, none}) {
        Rigidbody& crate = Crate({0, 1, 0});
        RunFrames(2);
        crate.GetTransform().SetPosition({0, place, 0});
        crate.SetVelocity({place, 0, 0});
        crate.SetMass(-place);
    }
    Thing<CapsuleCollider>("Flat", {0, 1, 0}, [](CapsuleCollider& capsule) {
        capsule.SetHeight(-1);
        capsule.Object().AddComponent<Rigidbody>().SetMass(0);
    });
    Thing<MeshCollider>("Empty", {0, 1, 0}, [](MeshCollider& mesh) { mesh.SetMesh(std::make_shared<Mesh>()); });
    RunSeconds(1);
    EXPECT_TRUE(Physics::Raycast({{5, 5, 0}, -up}, 10));
    EXPECT_FALSE(Physics::Raycast({{5, 5, 0}, Vec3(0)}, 10));
    EXPECT_FALSE(Physics::Raycast({{none, 5, 0}, -up}, 10));
    Physics::Raycast({{5, 5, 0}, -up}, endless);
}

}  // namespace
}  // namespace engine
