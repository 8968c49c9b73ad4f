#include "engine/painting/MeshPainter.h"
#include "engine/painting/Unwrap.h"
#include "support/TestWorld.h"

#include <set>

namespace engine {
namespace {

const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1}, white;

/// A rectangle seen from -z, with its corners in reading order and their places in the picture.
void AddQuad(Mesh& mesh, Rect place, float z, Rect uv, const std::string& material, Vec2 turned = {0, 0}) {
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size()),
               index = static_cast<std::uint32_t>(mesh.indices.size());
    for (int i = 0; i < 4; ++i) {
        const Vec2 share(i % 2, i / 2);
        Vertex v;
        v.position = {place.x + place.width * share.x, place.y + place.height * (1 - share.y), z};
        v.normal = -forward;
        const Vec2 there = turned == Vec2(0) ? share : Vec2(share.y, 1 - share.x);  // a quarter round
        v.uv = {uv.x + uv.width * there.x, uv.y + uv.height * there.y};
        mesh.vertices.push_back(v);
    }
    for (const std::uint32_t i : {0u, 1u, 2u, 2u, 1u, 3u}) mesh.indices.push_back(first + i);
    mesh.parts.push_back({material, index, 6});
}

Ray At(float x, float y) { return {{x, y, -1}, forward}; }

class PaintingTest : public TestWorld {
protected:
    std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
    std::shared_ptr<Image> image = Image::Make(Picture(200, 200, white));

    MeshPainter Start() { return {mesh, "paint", image}; }
    /// The colour that one sees along a ray.
    Color Seen(const MeshPainter& painter, const Ray& ray) const {
        const auto hit = painter.Find(ray);
        if (!hit) return {0, 0, 0, 0};
        const std::uint8_t* p =
            image->picture.At(std::min(int(hit->uv.x * 200), 199), std::min(int(hit->uv.y * 200), 199));
        return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
    }
};

TEST_F(PaintingTest, AStrokeCoversItsWayOnceAndCanBeTakenBack) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0, {0, 0, 1, 1}, "paint");
    MeshPainter painter = Start();
    const MeshPainter::Brush brush{.size = 0.1f, .hardness = 1, .color = red, .opacity = 0.5f};
    EXPECT_TRUE(painter.Stroke(At(0.2f, 0.5f), brush));
    EXPECT_TRUE(painter.Stroke(At(0.8f, 0.5f), brush));
    EXPECT_TRUE(painter.Stroke(At(0.5f, 0.5f), brush));  // back over itself
    EXPECT_FALSE(painter.Stroke(At(1.5f, 0.5f), brush));
    painter.EndStroke();
    for (float x = 0.2f; x < 0.8f; x += 0.01f) EXPECT_NEAR(Seen(painter, At(x, 0.5f)).g, 0.5f, 0.01f) << x;
    for (const Vec2 far : {Vec2(0.1f, 0.5f), {0.9f, 0.5f}, {0.5f, 0.6f}, {0.5f, 0.4f}})
        EXPECT_EQ(Seen(painter, At(far.x, far.y)), white) << far.x << ", " << far.y;

    const Picture painted = painter.Painted();
    EXPECT_EQ(Picture::Decode(painted.EncodePng()).pixels, painted.pixels);
    EXPECT_TRUE(painter.Undo());
    EXPECT_EQ(image->picture.pixels, Picture(200, 200, white).pixels);
}

TEST_F(PaintingTest, TenStepsCanBeTakenBack) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0, {0, 0, 1, 1}, "paint");
    MeshPainter painter = Start();
    for (int i = 1; i <= 12; ++i) painter.Fill({0, 0, static_cast<float>(i) / 15, 1});
    int steps = 0;
    while (painter.Undo()) ++steps;
    EXPECT_EQ(steps, 10);
    EXPECT_NEAR(Seen(painter, At(0.5f, 0.5f)).b, 2 / 15.0f, 0.01f);
    painter.Replace(Picture(10, 10, white), green);
    EXPECT_EQ(Seen(painter, At(0.5f, 0.5f)), green);
}

TEST_F(PaintingTest, AStrokeGoesOnAcrossASeam) {
    // Side by side in the world; far apart, turned and of another size in the picture.
    AddQuad(*mesh, {0, 0, 0.5f, 1}, 0, {0.6f, 0.05f, 0.35f, 0.9f}, "paint");
    AddQuad(*mesh, {0.5f, 0, 0.5f, 1}, 0, {0.05f, 0.1f, 0.5f, 0.3f}, "paint", {1, 0});
    MeshPainter painter = Start();
    const MeshPainter::Brush brush{.size = 0.08f, .hardness = 1, .color = blue};
    painter.Stroke(At(0.3f, 0.4f), brush);
    painter.Stroke(At(0.7f, 0.6f), brush);
    for (float share = 0; share <= 1; share += 0.005f)
        EXPECT_EQ(Seen(painter, At(0.3f + 0.4f * share, 0.4f + 0.2f * share)), blue) << share;
    EXPECT_EQ(Seen(painter, At(0.3f, 0.6f)), white);
    EXPECT_EQ(Seen(painter, At(0.7f, 0.4f)), white);
}

TEST_F(PaintingTest, StickersAreUprightForWhoeverPutsThemOn) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0, {0, 0, 1, 1}, "paint");
    Picture sticker(20, 20, red);  // red, green above; blue, clear below
    for (int y = 0; y < 20; ++y)
        for (int x = 0; x < 20; ++x) {
            const Color color = y < 10 ? (x < 10 ? red : green) : x < 10 ? blue : Color{0, 0, 0, 0};
            const float channels[]{color.r, color.g, color.b, color.a};
            for (int c = 0; c < 4; ++c) sticker.At(x, y)[c] = static_cast<std::uint8_t>(channels[c] * 255);
        }
    struct Case {
        float degrees;
        Color aboveLeft, aboveRight, belowLeft, belowRight;
    };
    for (const Case& c : {Case{0, red, green, blue, white}, Case{90, blue, red, white, green}}) {
        MeshPainter painter = Start();
        EXPECT_TRUE(painter.Stamp(At(0.5f, 0.5f), sticker, 0.4f, c.degrees));
        EXPECT_EQ(Seen(painter, At(0.4f, 0.6f)), c.aboveLeft) << c.degrees;
        EXPECT_EQ(Seen(painter, At(0.6f, 0.6f)), c.aboveRight) << c.degrees;
        EXPECT_EQ(Seen(painter, At(0.4f, 0.4f)), c.belowLeft) << c.degrees;
        EXPECT_EQ(Seen(painter, At(0.6f, 0.4f)), c.belowRight) << c.degrees;
        EXPECT_EQ(Seen(painter, At(0.25f, 0.5f)), white);
        painter.Undo();
    }
}

TEST_F(PaintingTest, StickersLieLevelAlsoInACorner) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0, {0, 0, 1, 1}, "paint");
    MeshPainter painter = Start();
    const Vec3 eye(0.5f, 0.5f, -0.5f), corner(0.8f, 0.8f, 0);
    EXPECT_TRUE(painter.Stamp({eye, Normalized(corner - eye)}, Picture(100, 10, red), 0.3f));
    for (const float x : {0.68f, 0.8f, 0.92f}) EXPECT_EQ(Seen(painter, At(x, corner.y)), red) << x;
}

TEST_F(PaintingTest, StickersLieLevelOnARoofSeenFromAbove) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0, {0, 0, 1, 1}, "paint");
    for (Vertex& v : mesh->vertices) v.position = {v.position.x, 0, v.position.y};
    MeshPainter painter = Start();
    const Vec3 eye(0.2f, 1, 0.3f), middle(0.5f, 0, 0.5f), fromACorner(0.8f, 0, 0.6f);
    EXPECT_TRUE(painter.Stamp({eye, Normalized(middle - eye)}, Picture(100, 10, red), 0.3f, 0, fromACorner));
    for (const float x : {0.38f, 0.5f, 0.62f}) EXPECT_EQ(Seen(painter, {{x, 1, middle.z}, -up}), red) << x;
}

TEST_F(PaintingTest, WordsAreWrittenAlongTheSurface) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0, {0, 0, 1, 1}, "paint");
    MeshPainter painter = Start();
    const Picture word = MeshPainter::Letters("HH", blue);
    EXPECT_TRUE(painter.Stamp(At(0.5f, 0.5f), word, 0.4f * float(word.width) / float(word.height)));
    int upright = 0;
    for (float x = 0.2f; x < 0.8f; x += 0.005f) {
        const bool here = Seen(painter, At(x, 0.55f)) == blue, before = Seen(painter, At(x - 0.005f, 0.55f)) == blue;
        upright += here && !before;
    }
    EXPECT_EQ(upright, 4);  // of two letters
}

TEST_F(PaintingTest, OnlyTheFrontOfItsOwnPartIsPainted) {
    AddQuad(*mesh, {0, 0, 1, 1}, 0.01f, {0, 0, 0.5f, 1}, "paint");
    AddQuad(*mesh, {0, 0, 1, 1}, 0.02f, {0.5f, 0, 0.5f, 1}, "paint");  // its back, a centimetre behind:
    std::swap(mesh->indices[7], mesh->indices[8]);
    std::swap(mesh->indices[10], mesh->indices[11]);
    AddQuad(*mesh, {0, 0, 0.5f, 1}, 0, {0, 0, 1, 1}, "glass");  // before its left half
    MeshPainter painter = Start();
    EXPECT_FALSE(painter.Stroke(At(0.25f, 0.5f), {.size = 0.2f, .color = red}));
    EXPECT_TRUE(painter.Stroke(At(0.75f, 0.5f), {.size = 0.2f, .color = red}));
    EXPECT_EQ(Seen(painter, At(0.75f, 0.5f)), red);
    for (int y = 0; y < 200; ++y)
        for (int x = 103; x < 200; ++x) ASSERT_EQ(image->picture.At(x, y)[1], 255) << x << ", " << y;
}

TEST_F(PaintingTest, AMeshWithoutPlacesInAPictureGetsThem) {
    // A box whose front is green and whose other sides are blue.
    Mesh box;
    const Vec3 sides[]{right, -right, up, -up, forward, -forward};
    for (const Vec3 side : sides) {
        const Quat turn = LookRotation(-side, std::abs(side.y) > 0.5f ? forward : up);
        for (int i = 0; i < 4; ++i) {
            Vertex v;
            v.position = turn * Vec3(i % 2 - 0.5f, 0.5f - i / 2, -0.5f);
            v.color = side == -forward ? green : blue;
            box.vertices.push_back(v);
        }
        const auto first = static_cast<std::uint32_t>(box.vertices.size() - 4);
        for (const std::uint32_t i : {0u, 1u, 2u, 2u, 1u, 3u}) box.indices.push_back(first + i);
    }
    box.parts.push_back({"paint", 0, 36});

    Unwrapped unwrapped = Unwrap(box, "paint", 200, 200);
    *mesh = unwrapped.mesh;
    image = Image::Make(unwrapped.picture);
    MeshPainter painter = Start();
    EXPECT_EQ(Seen(painter, At(0.49f, 0.49f)), green);
    const Ray fromRight{{2, 0, 0}, -right};
    EXPECT_EQ(Seen(painter, fromRight), blue);
    std::set<std::pair<int, int>> taken;
    for (std::size_t i = 0; i < mesh->indices.size(); i += 3) {
        Vec2 texels[3];
        for (std::size_t c = 0; c < 3; ++c) texels[c] = mesh->vertices[mesh->indices[i + c]].uv * 200.0f;
        int shared = 0;
        ForEachTexel(texels, {0, 0, 200, 200}, [&](int x, int y, Vec3 shares, bool inside) {
            if (inside && glm::all(glm::greaterThan(shares, Vec3(0.02f)))) shared += !taken.emplace(x, y).second;
        });
        EXPECT_EQ(shared, 0) << i;
    }
    EXPECT_GT(taken.size(), 200u * 200u / 3);  // it uses the picture well

    // Round the corner from the front to the right side, as someone sees it who stands before the edge.
    const Vec3 eye{3, 0, -3};
    const auto towards = [&](float x, float z) { return Ray{eye, Normalized(Vec3(x, 0.1f, z) - eye)}; };
    painter.Stroke(towards(0.3f, -0.5f), {.size = 0.1f, .hardness = 1, .color = red});
    painter.Stroke(towards(0.5f, -0.3f), {.size = 0.1f, .hardness = 1, .color = red});
    for (float way = 0; way < 0.2f; way += 0.005f) {
        EXPECT_EQ(Seen(painter, towards(0.3f + way, -0.5f)), red) << way;
        EXPECT_EQ(Seen(painter, towards(0.5f, -0.5f + way)), red) << way;
    }
}

}  // namespace
}  // namespace engine
