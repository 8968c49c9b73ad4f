#include "engine/graphics/Bake.h"

#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

Mat4 Placed(Vec3 position) { return Compose(position, noTurn, Vec3(1)); }

class BakeTest : public TestWorld {
protected:
    BakeTest() {
        WriteData({{"palette.json", "{}"},
                   {"shapes/ground.json", R"({ "box": [12, 0.2, 12], "grid": 0.5, "color": "#D0D0D0" })"},
                   {"shapes/crate.json", R"({ "box": 1, "grid": 0.5, "color": "#E04040" })"}});
        Shapes::Clear();
    }
    ~BakeTest() override { Shapes::Clear(); }

    struct Found {
        Vec3 day, lamps;
    };
    /// The light of the corner nearest to a point, from the ground.
    static Found At(const Bake& bake, int thing, Vec3 place) {
        const auto mesh = Shapes::Get("ground");
        const auto light = bake.Light(thing, Detail::Near);
        std::size_t best = 0;
        for (std::size_t i = 0; i < mesh->vertices.size(); ++i)
            if (mesh->vertices[i].normal.y > 0.9f &&
                glm::distance(mesh->vertices[i].position, place) < glm::distance(mesh->vertices[best].position, place))
                best = i;
        const auto linear = [](const auto& v) {
            return Vec3(v[0], v[1], v[2]) * Vec3(v[0], v[1], v[2]) * (4 / 65025.0f);
        };
        return {linear(light->corners[best].day), linear(light->corners[best].lamps)};
    }
};

TEST_F(BakeTest, LightComesFromTheSkyFromLampsAndFromPaintedThings) {
    Bake bake;
    const int ground = bake.Add("ground", Placed({0, -0.2f, 0}));
    const int crate = bake.Add("crate", Placed({2, 0, 0}));
    bake.SetLamps({{{-3, 2, 0}, {2.3f, 2, 1.6f}}});
    bake.Start();
    bake.Wait();
    EXPECT_THAT(bake.TakeFinished(), testing::ElementsAre(ground, crate));

    const Found open = At(bake, ground, {0, 0.2f, -5}), beside = At(bake, ground, {1, 0.2f, 0});
    const Found underLamp = At(bake, ground, {-3, 0.2f, 0}), behind = At(bake, ground, {4, 0.2f, 0});
    EXPECT_GT(open.day.y, 0.7f);
    EXPECT_LT(beside.day.y, 0.9f * open.day.y);                               // the crate hides some sky
    EXPECT_GT(beside.day.x / beside.day.y, 1.05f * open.day.x / open.day.y);  // and throws red light there
    EXPECT_GT(underLamp.lamps.x, 0.4f);
    EXPECT_LT(behind.lamps.x, 0.2f * At(bake, ground, {4, 0.2f, 4}).lamps.x + 1e-3f);  // in the crate's shadow
    EXPECT_GT(bake.At({-3, 1, 0}).lamps.x, 4 * bake.At({5, 1, 5}).lamps.x);

    // Ground under the crate needn't be drawn, its sunny side needs the sun, its dark side doesn't.
    const auto flags = bake.Light(ground, Detail::Near)->triangles;
    EXPECT_THAT(flags, testing::Contains(BakedMesh::Hidden));
    const auto mesh = Shapes::Get("crate");
    for (std::size_t i = 0; i < mesh->TriangleCount(); ++i) {
        const Vec3 normal = mesh->vertices[mesh->indices[i * 3]].normal;
        if (normal.y < -0.5f) continue;
        EXPECT_EQ(bake.Light(crate, Detail::Near)->triangles[i], glm::dot(normal, Bake::SunDirection()) > 0);
    }
}

TEST_F(BakeTest, MovedThingsTakeTheirShadeAlongAndTheResultIsKept) {
    const std::filesystem::path file = TemporaryFolder() / "light";
    const auto bakeAll = [&](Vec3 place, const std::filesystem::path& stored) {
        Bake bake(stored);
        const int ground = bake.Add("ground", Placed({0, -0.2f, 0}));
        const int crate = bake.Add("crate", Placed({3, 0, 3}));
        bake.Start();
        bake.Wait();
        bake.TakeFinished();
        const float shaded = At(bake, ground, {2.4f, 0.2f, 3}).day.y;
        bake.Lift(crate);  // carried about, it shades nothing
        bake.Start();
        bake.Wait();
        EXPECT_GT(At(bake, ground, {2.4f, 0.2f, 3}).day.y, 1.1f * shaded);
        bake.Move(crate, Placed(place));
        bake.Start();
        bake.Wait();
        EXPECT_FALSE(bake.TakeFinished().empty());
        return std::pair(bake.Light(ground, Detail::Near), bake.Light(crate, Detail::Near));
    };
    const auto fresh = bakeAll({-2, 0, 1}, file);
    Background::Finish();

    // A second run finds the crate elsewhere than it was stored: all is as if worked out anew.
    Bake second(file);
    const int ground = second.Add("ground", Placed({0, -0.2f, 0}));
    const int crate = second.Add("crate", Placed({-2, 0, 1}));
    second.Start();
    EXPECT_TRUE(second.Light(ground, Detail::Near));  // without any work
    second.Wait();
    EXPECT_EQ(second.Light(ground, Detail::Near)->triangles, fresh.first->triangles);
    second.Move(crate, Placed({3, 0, 3}));
    second.Start();
    second.Wait();
    const auto back = bakeAll({3, 0, 3}, {});
    for (std::size_t i = 0; i < back.first->corners.size(); ++i)
        for (std::size_t c = 0; c < 3; ++c)
            EXPECT_NEAR(second.Light(ground, Detail::Near)->corners[i].day[c], back.first->corners[i].day[c], 6);
    EXPECT_EQ(second.Light(ground, Detail::Near)->triangles, back.first->triangles);
}

TEST_F(BakeTest, AnotherPictureOnAFloorKeepsItsLight) {
    WriteData({{"shapes/tiles.json", R"({ "box": [12, 0.2, 12], "grid": 0.5, "color": "#D0D0D0", "every": 2 })"},
               {"shapes/lawn.json", R"({ "box": [12, 0.2, 12], "grid": 0.5, "color": "#40B040" })"}});
    Bake bake;
    const int floor = bake.Add("ground", Placed({0, -0.2f, 0}));
    bake.Start();
    bake.Wait();
    const auto light = bake.Light(floor, Detail::Near);
    EXPECT_FALSE(bake.Wear(floor, "lawn")) << "it throws green light on everything";
    EXPECT_TRUE(bake.Wear(floor, "tiles"));
    bake.Start();
    EXPECT_EQ(bake.Progress(), 1);
    EXPECT_EQ(bake.Light(floor, Detail::Near), light);
}

TEST_F(BakeTest, OnlyWhatANewLampReachesIsWorkedOutAnew) {
    const std::filesystem::path shipped = TemporaryFolder() / "shipped", stored = TemporaryFolder() / "stored";
    const BakeLamp lamp{{-3, 2, 0}, {2.3f, 2, 1.6f}}, other{{60, 2, 0}, {2.3f, 2, 1.6f}};
    const auto bakeWith = [&](const std::vector<BakeLamp>& lamps, Bake& bake) {
        for (const float x : {0.0f, 60.0f}) bake.Add("ground", Placed({x, -0.2f, 0}));
        bake.SetLamps(lamps);
        bake.Start();
        const std::size_t corners = bake.CornersToLight();
        bake.Wait();
        bake.Store();
        Background::Finish();
        return corners;
    };
    Bake fresh(shipped);
    const std::size_t all = bakeWith({lamp}, fresh);
    Bake grown(stored, shipped);
    EXPECT_EQ(bakeWith({lamp, other}, grown), all / 2);
    EXPECT_GT(grown.At({60, 1, 0}).lamps.x, 0.2f);
    // Afterwards both are known: the player's own light, and that of a new game.
    Bake again(stored, shipped), anew(stored, shipped);
    EXPECT_EQ(bakeWith({lamp, other}, again), 0);
    EXPECT_EQ(bakeWith({lamp}, anew), 0);
}

TEST_F(BakeTest, WhatStoodAgainstSomethingIsSeenAsSoonAsThatIsGone) {
    Bake bake;
    const int ground = bake.Add("ground", Placed({0, -0.2f, 0}));
    const int crate = bake.Add("crate", Placed({0, 0, 0}));
    bake.Start();
    bake.Wait();
    bake.TakeFinished();
    EXPECT_THAT(bake.Light(ground, Detail::Near)->triangles, testing::Contains(BakedMesh::Hidden));
    bake.Remove(crate);
    EXPECT_THAT(bake.TakeFinished(), testing::ElementsAre(ground));
    const auto upperSide = [&] {
        const auto mesh = Shapes::Get("ground");
        const auto light = bake.Light(ground, Detail::Near);
        for (std::size_t i = 0; i < mesh->TriangleCount(); ++i)
            if (mesh->vertices[mesh->indices[i * 3]].normal.y > 0.9f && light->triangles[i] == BakedMesh::Hidden)
                return false;
        return true;
    };
    EXPECT_TRUE(upperSide());

    // Nor does light hide it for which the crate still stood there.
    const int another = bake.Add("crate", Placed({0, 0, 0}));
    bake.Start();
    bake.Remove(another);
    bake.Wait();
    EXPECT_TRUE(upperSide());
}

// Players put shelves side by side by hand, and between two that almost touch one sees their sides.
TEST_F(BakeTest, SidesAreLeftOutOnlyWhereNobodyCanLookBetween) {
    const auto mesh = Shapes::Get("crate");
    for (const float gap : {0.0f, 0.003f, 0.01f}) {
        Bake bake;
        const int crate = bake.Add("crate", Placed({0, 0, 0}));
        bake.Add("crate", Placed({1 + gap, 0, 0}));
        bake.Start();
        bake.Wait();
        bake.TakeFinished();
        const auto flags = bake.Light(crate, Detail::Near)->triangles;
        for (std::size_t i = 0; i < mesh->TriangleCount(); ++i)
            if (mesh->vertices[mesh->indices[i * 3]].normal.x > 0.9f) {
                EXPECT_EQ(flags[i] == BakedMesh::Hidden, gap == 0) << gap;
            }
    }
}

/// The gap lies between the points where a triangle of the ground was looked at before: its corners and middles.
TEST_F(BakeTest, TheGroundIsSeenThroughAGapBetweenTwoThings) {
    constexpr float from = 0.03f, to = 0.16f;
    Bake bake;
    const int ground = bake.Add("ground", Placed({0, -0.2f, 0}));
    bake.Add("crate", Placed({from - 0.5f, 0, 0}));
    bake.Add("crate", Placed({to + 0.5f, 0, 0}));
    bake.Start();
    bake.Wait();
    const auto mesh = Shapes::Get("ground");
    const auto flags = bake.Light(ground, Detail::Near)->triangles;
    int hidden = 0;
    for (std::size_t i = 0; i < mesh->TriangleCount(); ++i) {
        const auto corner = [&](std::size_t k) { return mesh->vertices[mesh->indices[i * 3 + k]]; };
        if (corner(0).normal.y < 0.9f || flags[i] != BakedMesh::Hidden) continue;
        ++hidden;
        const auto [left, right] = std::minmax({corner(0).position.x, corner(1).position.x, corner(2).position.x});
        EXPECT_FALSE(left < to && right > from) << left << " to " << right;
    }
    EXPECT_GT(hidden, 0);
}

}  // namespace
}  // namespace engine
