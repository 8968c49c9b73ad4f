#include "PhysicsTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace engine {
namespace {

class QueryTest : public PhysicsTest {
protected:
    static std::vector<std::string> Names(const std::vector<RayHit>& hits) {
        std::vector<std::string> names;
        for (const RayHit& hit : hits) names.push_back(hit.collider->Name());
        return names;
    }
    static std::vector<std::string> Names(const std::vector<Collider*>& found) {
        std::vector<std::string> names;
        for (const Collider* collider : found) names.push_back(collider->Name());
        return names;
    }
    static std::shared_ptr<const Mesh> Quad() {  // 2 by 2 on the ground, facing up, its picture seen from above
        auto mesh = std::make_shared<Mesh>();
        for (const Vec2 corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
            Vertex v;
            v.position = {corner.x * 2 - 1, 0, corner.y * 2 - 1};
            v.uv = corner;
            mesh->vertices.push_back(v);
        }
        mesh->indices = {0, 1, 2, 0, 2, 3};
        return mesh;
    }
};

TEST_F(QueryTest, RaysMeetEveryFormWhereItIs) {
    const struct {
        const char* name;
        std::function<void(SceneObject&)> add;
        Ray ray;
        float distance;
        Vec3 normal;
    } cases[] = {
        {"box",
         [](SceneObject& o) {
             o.AddComponent<BoxCollider>().SetSize({2, 2, 2});
         },
         {{0, 0, -5}},
         4,
         -forward},
        {"box off its middle",
         [](SceneObject& o) {
             o.AddComponent<BoxCollider>().SetCenter({0, 0.5f, 0});
         },
         {{0.4f, 5, 0.4f}, -up},
         4,
         up},
        {"turned box",
         [](SceneObject& o) {
             o.GetTransform().SetEulerAngles({0, 45, 0});
             o.AddComponent<BoxCollider>().SetSize({2, 2, 2});
         },
         {{0.5f, 0, -5}},
         5 - std::sqrt(2.0f) + 0.5f,
         Normalized({1, 0, -1})},
        {"grown sphere",
         [](SceneObject& o) {
             o.GetTransform().SetLocalScale({2, 2, 2});
             o.AddComponent<SphereCollider>();
         },
         {{0, 0, -5}},
         4,
         -forward},
        {"side of a capsule",
         [](SceneObject& o) { o.AddComponent<CapsuleCollider>(); },
         {{0, 0.4f, -5}},
         4.5f,
         -forward},
        {"top of a capsule", [](SceneObject& o) { o.AddComponent<CapsuleCollider>(); }, {{0, 5, 0}, -up}, 4, up},
        {"mesh", [](SceneObject& o) { o.AddComponent<MeshCollider>().SetMesh(Quad()); }, {{0.3f, 3, 0}, -up}, 3, up},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        SceneObject& object = World::Get().CreateInactive(c.name);
        c.add(object);
        object.SetActive(true);
        const auto hit = Physics::Raycast(c.ray, 10);
        ASSERT_TRUE(hit);
        EXPECT_NEAR(hit->distance, c.distance, 1e-4f);
        EXPECT_THAT(hit->normal, NearTo(c.normal));
        EXPECT_THAT(hit->point, NearTo(c.ray.At(c.distance)));
        EXPECT_FALSE(Physics::Raycast(c.ray, c.distance - 0.01f));
        EXPECT_FALSE(Physics::Raycast({c.ray.At(c.distance + 0.01f), c.ray.direction}, 0.3f)) << "from inside";
        object.GetTransform().Translate({30, 0, 0}, true);
        EXPECT_FALSE(Physics::Raycast(c.ray, 10));
        World::Get().DestroyNow(&object);
    }
}

TEST_F(QueryTest, MeshHitsNameTheTriangleAndItsPicture) {
    SceneObject& object = CreateObject("Table");
    object.GetTransform().SetPositionAndRotation({10, 1, 0}, FromEuler({0, 90, 0}));
    object.GetTransform().SetLocalScale({2, 1, 1});  // 4 m long; its length now points along -z
    object.AddComponent<MeshCollider>().SetMesh(Quad());
    const auto hit = Physics::Raycast({{10.5f, 5, -1.2f}, -up}, 10);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->triangle, 1);
    EXPECT_NEAR(hit->uv.x, 0.8f, 1e-4f);
    EXPECT_NEAR(hit->uv.y, 0.75f, 1e-4f);
    EXPECT_FALSE(Physics::Raycast({{10.5f, -5, -1.2f}, up}, 10)) << "the back of a surface isn't hit";
}

TEST_F(QueryTest, LayersTriggersOrderAndBuffers) {
    const auto add = [&](const char* name, float z, int layer, bool trigger) {
        Thing<BoxCollider>(name, {0, 0, z}, [&](BoxCollider& box) {
            box.Object().SetLayer(layer);
            box.SetTrigger(trigger);
        });
    };
    add("far", 9, 0, false);
    add("near", 3, 4, false);
    add("trigger", 6, 4, true);
    const Ray ray{{0, 0, 0}};
    EXPECT_THAT(Names(Physics::RaycastAll(ray, 20)), ElementsAre("near", "trigger", "far"));
    EXPECT_THAT(Names(Physics::RaycastAll(ray, 20, LayerMask::Of(4))), ElementsAre("near", "trigger"));
    EXPECT_THAT(Names(Physics::RaycastAll(ray, 20, {}, Triggers::Without)), ElementsAre("near", "far"));
    Physics::queriesHitTriggers = false;
    EXPECT_THAT(Names(Physics::RaycastAll(ray, 20)), ElementsAre("near", "far"));
    EXPECT_THAT(Names(Physics::RaycastAll(ray, 20, {}, Triggers::With)), ElementsAre("near", "trigger", "far"));
    std::array<RayHit, 2> two;
    EXPECT_EQ(Physics::RaycastAll(ray, 20, two, {}, Triggers::With), 2u);
    EXPECT_EQ(two[1].collider->Name(), "trigger");
    World::Get().Find("near")->SetLayer(0);
    EXPECT_FALSE(Physics::Raycast(ray, 20, LayerMask::Of(4)));
    World::Get().Find("near")->SetActive(false);
    EXPECT_EQ(Physics::Raycast(ray, 20)->collider->Name(), "far");
}

TEST_F(QueryTest, SpheresSweepPastWhatTheyStartIn) {
    Block({0, 0, 0}, {1, 1, 1});  // the sphere starts in it
    Thing<BoxCollider>("Lamp", {0.6f, 0, 5}, [](BoxCollider& b) {
        b.SetSize({1, 1, 1});
    });  // only its side is in the way
    EXPECT_FALSE(Physics::Raycast({{0, 0, 0}}, 10));
    const auto hit = Physics::SphereCast({{0, 0, 0}}, 0.5f, 10);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider->Name(), "Lamp");
    EXPECT_NEAR(hit->distance, 4.5f - std::sqrt(0.25f - 0.01f), 1e-3f);
    EXPECT_THAT(hit->point, NearTo(Vec3(0.1f, 0, 4.5f), 0.01f));
    EXPECT_FALSE(Physics::SphereCast({{-0.5f, 0, 0}}, 0.5f, 10));
}

TEST_F(QueryTest, Overlaps) {
    Thing<BoxCollider>("Shelf", {0, 0, 0}, [](BoxCollider& b) { b.SetSize({2, 1, 1}); });
    Thing<SphereCollider>("Ball", {3, 0, 0}, [](SphereCollider&) {});
    Thing<MeshCollider>("Floor", {0, -1, 0}, [](MeshCollider& m) { m.SetMesh(Quad()); });
    const Quat half = FromEuler({0, 45, 0});
    const struct {
        const char* name;
        std::vector<Collider*> found;
        std::vector<std::string> expected;
    } cases[] = {
        {"box that only touches", Physics::OverlapBox({0, 0, 1}, Vec3(0.5f)), {}},
        {"box that goes in by a millimetre", Physics::OverlapBox({0, 0, 0.999f}, Vec3(0.5f)), {"Shelf"}},
        {"turned box whose corner goes in", Physics::OverlapBox({0, 0, 1}, Vec3(0.4f), half), {"Shelf"}},
        {"the same, not turned", Physics::OverlapBox({0, 0, 1}, Vec3(0.4f)), {}},
        {"box round everything", Physics::OverlapBox({0, 0, 0}, Vec3(5)), {"Shelf", "Ball", "Floor"}},
        {"sphere between two", Physics::OverlapSphere({1.75f, 0, 0}, 0.8f), {"Shelf", "Ball"}},
        {"sphere on the floor", Physics::OverlapSphere({0, -1.2f, 0}, 0.3f), {"Floor"}},
        {"sphere within the shelf", Physics::OverlapSphere({0, 0, 0}, 0.1f), {"Shelf"}},
    };
    for (const auto& c : cases) EXPECT_THAT(Names(c.found), testing::UnorderedElementsAreArray(c.expected)) << c.name;
    std::array<Ref<Collider>, 2> buffer;
    EXPECT_EQ(Physics::OverlapBox({0, 0, 0}, Vec3(5), noTurn, buffer), 2u);
}

TEST_F(QueryTest, DataBuildsSolidThings) {
    WriteData({{"shapes/stool.json", R"({ "parts": [ { "box": [1, 0.2, 1], "at": [0, 0.8, 0] },
                                                     { "cylinder": [0.2, 0.8] } ] })"},
               {"scenes/room.json", R"({ "objects": [
                   { "name": "Stool", "Model": { "shape": "stool" }, "ShapeCollider": {} },
                   { "name": "Ball", "position": [5, 9, 0], "SphereCollider": { "radius": 0.3, "bounce": 0.5 },
                     "Rigidbody": { "mass": 2, "frozen": ["PositionY", "RotationX"] } },
                   { "name": "Door", "position": [9, 1, 0], "BoxCollider": { "size": [1, 2, 0.1], "trigger": true },
                     "Rigidbody": { "kinematic": true } } ] })"}});
    ASSERT_TRUE(Scenes::Load("room"));
    EXPECT_NEAR(Physics::Raycast({{0.45f, 5, 0}, -up}, 10)->point.y, 1, 1e-3f);
    EXPECT_FALSE(Physics::Raycast({{0.45f, 0.4f, -5}}, 10)) << "beside the leg";
    EXPECT_TRUE(Physics::Raycast({{0, 0.4f, -5}}, 10));
    EXPECT_FALSE(Physics::Raycast({{9, 1, -5}}, 10, {}, Triggers::Without));

    const SceneObject& copy = Instantiate(*World::Get().Find("Ball"), {5, 9, 3}, noTurn);
    RunSeconds(1);
    for (const SceneObject* ball : {static_cast<const SceneObject*>(World::Get().Find("Ball")), &copy})
        EXPECT_EQ(ball->GetTransform().Position().y, 9) << "frozen";
    EXPECT_EQ(World::Get().Find("Door")->GetTransform().Position().y, 1);
}

}  // namespace
}  // namespace engine
