#include "engine/graphics/Shapes.h"

#include "engine/graphics/Image.h"
#include "engine/graphics/Prints.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;

namespace engine {
namespace {

class ShapesTest : public TestWorld {
protected:
    ~ShapesTest() override { Shapes::Clear(); }

    /// The shape of one part, on a palette with one colour.
    static std::shared_ptr<const Mesh> Build(const std::string& part, Detail detail = Detail::Near) {
        static int number = 0;
        const std::string name = "test" + std::to_string(++number);
        world->WriteData({{"palette.json", R"({ "coral": "#F0604F" })"}, {"shapes/" + name + ".json", part}});
        Shapes::Clear();
        return Shapes::Get(name, detail);
    }
    ShapesTest() { world = this; }
    static inline ShapesTest* world = nullptr;
};

/// Whether every triangle's front looks where its corners' normals point, and no two neighbours disagree.
bool FacesOutwards(const Mesh& mesh) {
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const Vertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                     &c = mesh.vertices[mesh.indices[i + 2]];
        if (glm::dot(glm::cross(b.position - a.position, c.position - a.position), a.normal + b.normal + c.normal) <= 0)
            return false;
    }
    return true;
}

/// Of a closed mesh: the space inside, negative when it is inside out.
float Volume(const Mesh& mesh) {
    double six = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3)
        six += glm::dot(
            mesh.vertices[mesh.indices[i]].position,
            glm::cross(mesh.vertices[mesh.indices[i + 1]].position, mesh.vertices[mesh.indices[i + 2]].position));
    return static_cast<float>(six / 6);
}

TEST_F(ShapesTest, EveryKindOfPartIsClosedAndHasItsSize) {
    struct Case {
        const char* part;
        std::size_t triangles, farTriangles;
        Vec3 low, high;
        float volume;
    };
    const Case cases[] = {
        {R"({ "box": [2, 1, 1], "at": [0, 1, 0], "round": 0.01 })", 44, 12, {-1, 1, -0.5}, {1, 2, 0.5}, 2},
        {R"({ "box": [2, 1, 2], "top": [0, 2] })", 8, 8, {-1, 0, -1}, {1, 1, 1}, 2},
        {R"({ "box": [2, 1, 1], "grid": 0.5, "round": 0.01, "at": [0, 1, 0] })",
         152,
         80,
         {-1, 1, -0.5},
         {1, 2, 0.5},
         2},
        {R"({ "cylinder": [2, 1], "sides": 20 })", 80, 56, {-1, 0, -1}, {1, 1, 1}, 3.09f},
        {R"({ "outline": [[0, 0], [2, 0], [2, 1], [1, 1], [1, 3], [0, 3]], "depth": 1 })",
         20,
         20,
         {0, 0, -0.5},
         {2, 3, 0.5},
         4},
        {R"({ "ball": [2, 4, 2], "sides": 24 })", 528, 272, {-1, 0, -1}, {1, 4, 1}, 8.1f},
        {R"({ "cable": [[0, 0, 0], [0, 2, 0]], "thick": 0.1, "sides": 4 })",
         12,
         12,
         {-0.05, 0, -0.05},
         {0.05, 2, 0.05},
         0.01f},
        {R"({ "repeat": [2, 2, 1], "step": [2, 1, 0], "box": [1, 0.5, 1] })",
         48,
         48,
         {-1.5, 0, -0.5},
         {1.5, 1.5, 0.5},
         2},
        {R"({ "mirror": "x", "at": [1, 0, 0], "outline": [[0, 0], [1, 0], [1, 2]], "depth": 1 })",
         16,
         16,
         {-2, 0, -0.5},
         {2, 2, 0.5},
         2},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.part);
        const auto near = Build(c.part), far = Build(c.part, Detail::Far);
        EXPECT_EQ(near->TriangleCount(), c.triangles);
        EXPECT_EQ(far->TriangleCount(), c.farTriangles);
        EXPECT_TRUE(FacesOutwards(*near));
        EXPECT_NEAR(Volume(*near), c.volume, 0.02f * c.volume);
        const Bounds bounds = near->GetBounds();
        EXPECT_LT(glm::distance(bounds.min, c.low) + glm::distance(bounds.max, c.high), 0.05f);
    }
}

TEST_F(ShapesTest, ValuesAndFormulasMakeManyThingsOfOneFile) {
    WriteData({{"palette.json", R"({ "coral": "#F0604F", "sky": "#3F9FD0" })"},
               {"shapes/board.json", R"({ "values": { "length": 1, "main": "coral" },
                                          "box": ["length", 0.1, 1], "color": "main" })"},
               {"shapes/rack.json", R"~({ "values": { "width": 2, "boards": "floor(width / 0.5)" }, "parts": [
                   { "repeat": [1, "boards", 1], "step": [0, 0.5, 0], "when": "j > 0", "shape": "board",
                     "with": { "length": "width - 0.2", "main": ["coral", "sky"] } } ] })~"}});
    Shapes::Clear();
    const auto rack = Shapes::Get("rack width=1.6");
    EXPECT_NEAR(rack->GetBounds().Size().x, 1.4f, 1e-4f);
    EXPECT_NEAR(rack->GetBounds().max.y, 1.1f, 1e-4f);
    std::set<std::string> colors;
    for (const Vertex& v : rack->vertices) colors.insert(v.color.ToHex());
    EXPECT_THAT(colors, ElementsAre("3F9FD0", "F0604F"));

    // Solid bodies come along, at their places.
    const auto solids = Shapes::Solids("rack width=1.6");
    ASSERT_EQ(solids->size(), 2u);
    EXPECT_NEAR(solids->back().center.y, 1.05f, 1e-4f);
    EXPECT_NEAR(solids->back().size.x, 1.4f, 1e-4f);
}

TEST_F(ShapesTest, FaultsAreNamedAndShowAsAPlainBox) {
    WriteData(
        {{"palette.json", "{}"},
         {"shapes/bad.json",
          R"({ "parts": [ { "box": [1, "hight", 1] }, { "box": 1, "colour": "red" }, { "box": 1, "color": "reddish" },
                                                   { "shape": "nowhere" }, { "shape": "bad" }, { "repeat": 3, "box": 1 }, { "at": 1 } ] })"},
         {"shapes/broken.json", "{"},
         {"scenes/room.json", R"({ "objects": [ { "name": "A", "Model": { "shape": "missing" } } ] })"}});
    Shapes::Clear();
    ShowLogOnTerminal(false);
    EXPECT_EQ(Shapes::Get("bad")->TriangleCount(), 28u);
    EXPECT_FALSE(Shapes::Exists("broken"));
    EXPECT_EQ(Shapes::Get("unheard of")->TriangleCount(), 12u);
    EXPECT_FALSE(Shapes::Solids("unheard of")->empty());
    Scenes::Load("room");
    ShowLogOnTerminal(true);
    for (const char* fault :
         {"no value 'hight'", "parts/1/colour: there is no such word", "no colour 'reddish'", "no shape 'nowhere'",
          "contains itself", "no shape 'bad'", "copies need a \"step\"", "parts/6: a part is one of box", "broken.json",
          "no shape 'unheard of'", "A/Model/shape: there is no shape 'missing'"})
        EXPECT_TRUE(Complained(fault)) << fault;
}

TEST_F(ShapesTest, HillsRiseRoundFlatGroundAndBearPlants) {
    WriteData(
        {{"palette.json", "{}"},
         {"shapes/pole.json", R"({ "box": [0.2, 5, 0.2] })"},
         {"shapes/hills.json", R"({ "hills": [-10, -10, 10, 10], "flat": [[-4, -4, 4, 4]], "steps": [[1, 2], [4, 1]],
                                          "plant": "pole", "plants": [[0, 0], [8, 8], [30, 0]] })"}});
    Shapes::Clear();
    float highest = 0, poles = 0;
    for (const Vertex& v : Shapes::Get("hills")->vertices) {
        const bool isPole = v.position.y > 3.01f;
        poles += isPole;
        if (!isPole) highest = std::max(highest, v.position.y);
        EXPECT_FALSE(std::abs(v.position.x) < 3 && std::abs(v.position.z) < 3);  // flat places have ground of their own
    }
    EXPECT_NEAR(highest, 3, 1e-3f);
    EXPECT_EQ(poles, 12);  // corners at the top of one pole
}

TEST_F(ShapesTest, PrintsShareASheetAndArePaintedAsWritten) {
    WriteData({{"palette.json", R"({ "coral": "#F0604F" })"},
               {"prints/flag.json", R"({ "size": [0.4, 0.2], "pixels": 100, "ground": "#0000FF", "paint": [
                   { "repeat": [2, 1], "step": [0.2, 0], "rect": [0.05, 0.05, 0.1, 0.1], "color": ["coral", "#00FF00"] } ] })"},
               {"shapes/poster.json", R"({ "sheet": [4, 2], "print": "flag" })"}});
    Shapes::Clear();
    Prints::Clear();
    const Picture flag = Prints::Paint("flag");
    ASSERT_EQ(Int2(flag.width, flag.height), Int2(40, 20));
    const auto at = [&](int x, int y) { return std::vector<int>(flag.At(x, y), flag.At(x, y) + 3); };
    EXPECT_THAT(at(1, 1), ElementsAre(0, 0, 255));
    EXPECT_THAT(at(10, 10), ElementsAre(240, 96, 79));
    EXPECT_THAT(at(30, 10), ElementsAre(0, 255, 0));

    // The poster shows all of it, the right way round for who looks at its front.
    const auto [slot, place] = Prints::Place("flag");
    const auto poster = Shapes::Get("poster");
    EXPECT_EQ(poster->parts.at(0).material, slot);
    for (const Vertex& v : poster->vertices) {
        EXPECT_FLOAT_EQ(v.uv.x, v.position.x > 0 ? place.x : place.x + place.width);
        EXPECT_FLOAT_EQ(v.uv.y, v.position.y > 1 ? place.y : place.y + place.height);
    }
    Prints::Clear();
}

TEST_F(ShapesTest, ALongTextEndsBeforeTheRoundEdgesOfItsFace) {
    WriteData(
        {{"palette.json", "{}"}, {"shapes/sign.json", R"({ "box": [1, 0.3, 0.3], "round": 0.05, "faces": { "front": {
                   "text": "MMMMMMMMMMMMMMMMMMMM", "height": 0.1, "color": "#FFFFFF", "on": "#000000" } } })"}});
    Shapes::Clear();
    Prints::Clear();
    const auto sign = Shapes::Get("sign");
    const auto face = std::ranges::find_if(sign->parts, [](const MeshPart& part) { return !part.material.empty(); });
    ASSERT_NE(face, sign->parts.end());
    const Picture& sheet = Image::Get(face->material)->picture;
    Vec2 low(1), high(0);  // what is seen of the print
    for (std::size_t i = face->first; i < face->first + face->count; ++i) {
        low = glm::min(low, sign->vertices[sign->indices[i]].uv);
        high = glm::max(high, sign->vertices[sign->indices[i]].uv);
    }
    const Int2 from(low * Vec2(sheet.width, sheet.height)), to(high * Vec2(sheet.width, sheet.height));
    const auto isWritten = [&](int x) {
        for (int y = from.y; y < to.y; ++y)
            if (sheet.At(x, y)[0] > 100) return true;
        return false;
    };
    EXPECT_FALSE(isWritten(from.x + 1));
    EXPECT_TRUE(isWritten(from.x + (to.x - from.x) / 20));
    EXPECT_TRUE(isWritten(to.x - (to.x - from.x) / 20));
    EXPECT_FALSE(isWritten(to.x - 1));
    Prints::Clear();
}

TEST_F(ShapesTest, PrintsThatFindNoRoomBeginAnotherSheet) {
    WriteData({{"palette.json", "{}"}, {"prints/wide.json", R"({ "size": [30, 1], "pixels": 100 })"}});
    Prints::Clear();
    std::map<std::string, std::vector<Rect>> sheets;
    for (const char* color : {"#100000", "#200000", "#300000", "#400000", "#500000"}) {
        const Prints::Placed placed =
            Prints::Place(R"({ "size": [2, 1], "pixels": 1000, "ground": ")" + std::string(color) + "\" }");
        for (const Rect& other : sheets[placed.slot])
            EXPECT_TRUE(placed.part.y >= other.y + other.height || other.y >= placed.part.y + placed.part.height);
        sheets[placed.slot].push_back(placed.part);
        const Picture& sheet = Image::Get(placed.slot)->picture;  // those that come later are painted into it
        const Vec2 middle = (Vec2(placed.part.x, placed.part.y) + Vec2(placed.part.width, placed.part.height) / 2.0f) *
                            Vec2(sheet.width, sheet.height);
        EXPECT_EQ(Color::Hex(std::stoul(color + 1, nullptr, 16)).ToHex(),
                  Color(sheet.At(int(middle.x), int(middle.y))[0] / 255.0f, 0, 0).ToHex());
    }
    EXPECT_EQ(sheets.size(), 3u);

    Prints::Place("wide");
    EXPECT_TRUE(Complained("prints/wide.json: is 3000 pixels long"));
    Prints::Clear();
}

}  // namespace
}  // namespace engine
