#include "engine/graphics/Renderer.h"
#include "engine/text/text.h"
#include "engine/ui/Outline.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <cmath>

using namespace engine;

namespace {

/// A 1280 x 720 screen with one object on it, and what lies below that.
class LayoutTest : public TestWorld {
protected:
    ~LayoutTest() override { Texts::SetLanguage("en"); }

    void Show(const std::string& objects) {
        WriteData({{"scenes/screen.json",
                    R"({ "objects": [ { "name": "Screen", "Canvas": {}, "children": [)" + objects + "] } ] }"},
                   {"texts/en/T.json", "{}"},
                   {"texts/ar/T.json", "{}"}});
        ASSERT_TRUE(Scenes::Load("screen"));
    }
    /// Left edge, lower edge, width and height on the screen.
    static std::string Place(std::string_view name) {
        const Element& element = Find(name);
        const Vec2 low = element.ToScreen(Vec2(0)), high = element.ToScreen(element.Size());
        return Text(std::lround(low.x), " ", std::lround(low.y), " ", std::lround(high.x - low.x), " ",
                    std::lround(high.y - low.y));
    }
};

TEST_F(LayoutTest, AnElementHangsWhereItsAnchorSays) {
    const struct {
        const char *element, *place, *mirrored;
    } cases[] = {
        {R"("anchor": "top left", "position": [32, -24], "size": [300, 60])", "32 636 300 60", "948 636 300 60"},
        {R"("anchor": "bottom right", "margin": [0, 0, 10, 5], "size": [100, 40])", "1170 5 100 40", "10 5 100 40"},
        {R"("size": [200, 100], "position": [50, 0])", "590 310 200 100", "490 310 200 100"},
        {R"("anchor": "all", "margin": [20, 10])", "20 10 1240 700", "20 10 1240 700"},
        {R"("anchor": "top wide", "margin": [100, 0, 0, 0], "size": [-1, 50])", "100 670 1180 50", "0 670 1180 50"},
        {R"("anchor": [0.5, 0, 1, 1])", "640 0 640 720", "0 0 640 720"},
        {R"("anchor": "top left", "pivot": [0.5, 0.5], "position": [100, -100], "size": [40, 20])", "80 610 40 20",
         "1160 610 40 20"},
        {R"("anchor": "top left", "size": [40, 20], "mirrored": false)", "0 700 40 20", "0 700 40 20"},
    };
    for (const auto& one : cases) {
        Show(Text(R"({ "name": "Box", "Element": {)", one.element, "} }"));
        EXPECT_EQ(Place("Box"), one.place) << one.element;
        Texts::SetLanguage("ar");
        RunFrames(1);
        EXPECT_EQ(Place("Box"), one.mirrored) << one.element;
        Texts::SetLanguage("en");
    }
}

TEST_F(LayoutTest, RowsColumnsAndGridsPlaceTheirChildren) {
    const struct {
        const char *parent, *a, *b, *placeA, *placeB;
    } cases[] = {
        // Room is left over.
        {R"("Row": { "gap": 10, "padding": 20 })", R"("size": [100, 50])", R"("size": [200, 30])", "20 335 100 50",
         "130 345 200 30"},
        {R"("Row": { "gap": 10 })", R"("size": [100, 50])", R"("size": [200, 30], "grow": 1)", "0 335 100 50",
         "110 345 1170 30"},
        {R"("Row": { "align": "right", "fill": true })", R"("size": [100, -1])", R"("size": [80, 30])",
         "1100 0 100 720", "1200 345 80 30"},
        {R"("Column": { "gap": "gap" })", R"("size": [-1, 50])", R"("size": [200, 30])", "0 670 1280 50",
         "0 628 200 30"},
        {R"("Column": { "align": "center" })", R"("size": [100, 50])", R"("size": [200, 50])", "590 360 100 50",
         "540 310 200 50"},
        {R"("Grid": { "cell": [700, 100], "gap": [0, 5] })", "", "", "0 620 700 100", "0 515 700 100"},
        {R"("Grid": { "cell": [0, 100], "gap": [20, 0], "columns": 2 })", "", "", "0 620 630 100", "650 620 630 100"},
        // Those that grow come out equally wide, as far as none shrinks for it.
        {R"("Row": {})", R"("size": [100, 50], "grow": 1)", R"("size": [300, 50], "grow": 1)", "0 335 640 50",
         "640 335 640 50"},
        {R"("Row": {})", R"("size": [100, 50], "grow": 1)", R"("size": [1000, 50], "grow": 1)", "0 335 280 50",
         "280 335 1000 50"},
        // Room is short: what grows gives way.
        {R"("Row": {})", R"("size": [1000, 50])", R"("size": [600, 50], "grow": 1)", "0 335 1000 50",
         "1000 335 280 50"},
        // Somebody stands elsewhere.
        {R"("Row": {})", R"("size": [100, 50], "ownPlace": true, "anchor": "top right")", R"("size": [100, 50])",
         "1180 670 100 50", "0 335 100 50"},
    };
    for (const auto& one : cases) {
        Show(Text(
            R"({ "name": "Parent", )", one.parent, R"(, "children": [ { "name": "A", "Element": {)", one.a,
            R"(} }, { "name": "Hidden", "active": false, "Element": { "size": [500, 500] } }, { "name": "B", "Element": {)",
            one.b, "} } ] }"));
        EXPECT_EQ(Place("A"), one.placeA) << one.parent << one.a;
        EXPECT_EQ(Place("B"), one.placeB) << one.parent << one.b;
    }
}

TEST_F(LayoutTest, APanelIsAsLargeAsItsContent) {
    Show(R"({ "name": "Panel", "Element": {}, "Column": { "padding": 10, "gap": 5 }, "children": [
        { "name": "Line", "Element": {}, "Row": {}, "children": [
            { "name": "A", "Element": { "size": [120, 40] } }, { "name": "B", "Element": { "size": [80, 60] } } ] },
        { "name": "C", "Element": { "size": [50, 20] } } ] })");
    EXPECT_EQ(Place("Panel"), "530 308 220 105");
    Find("B").SetSize({180, 60});
    EXPECT_EQ(Place("Panel"), "480 308 320 105");
    Find("C").Object().SetActive(false);
    EXPECT_EQ(Place("Panel"), "480 320 320 80");
}

TEST_F(LayoutTest, TextIsAsHighAsItsWidthAsks) {
    Show(R"({ "name": "Panel", "Element": { "size": [600, -1] }, "Column": {}, "children": [
        { "name": "Plain", "Label": { "text": "One two three" } },
        { "name": "Row", "Row": {}, "children": [
            { "name": "Mark", "Element": { "size": [40, 10] } },
            { "name": "Rest", "Element": { "size": [0, -1], "grow": 1 }, "Column": {}, "children": [
                { "name": "Words", "Label": { "text": "One two three" } } ] } ] } ] })");
    EXPECT_GT(Find("Plain").Size().y, 0);
    EXPECT_EQ(Find("Words").Size().y, Find("Plain").Size().y);
    EXPECT_EQ(Find("Row").Size().y, Find("Plain").Size().y);
}

TEST_F(LayoutTest, TransformsActOnTopOfTheLayout) {
    Show(R"({ "name": "Panel", "Element": { "anchor": "top left", "size": [200, 100] }, "children": [
        { "name": "Inner", "Element": { "anchor": "bottom left", "size": [50, 50] } } ] })");
    Transform& panel = Find("Panel").GetTransform();
    panel.SetLocalPosition({10, -20, 0});
    panel.SetLocalScale(Vec3(0.5f));
    RunFrames(1);
    EXPECT_EQ(Place("Panel"), "60 625 100 50") << "about its middle";
    EXPECT_EQ(Place("Inner"), "60 625 25 25");
    EXPECT_EQ(Find("Panel").Size(), Vec2(200, 100)) << "the layout doesn't know";

    Find("Inner").MoveToScreen({300, 300});
    EXPECT_EQ(Find("Inner").ScreenCenter(), Vec2(300, 300));
    Find("Inner").GetTransform().SetLocalEulerAngles({0, 0, 120});
    RunFrames(1);
    Find("Inner").MoveToScreen({200, 350});
    EXPECT_LT(glm::distance(Find("Inner").ScreenCenter(), Vec2(200, 350)), 0.01f) << "turned as it is";
}

/// A card that was scrolled out of its list, and a picture on it that the card cuts off, too.
TEST(OutlineTest, NothingIsSeenOnWhatIsCutOff) {
    const Outline list{{0, 0}, {10, 0}, {10, 10}, {0, 10}};
    Outline card{{0, 20}, {10, 20}, {10, 30}, {0, 30}}, picture = card;
    CutOutline(card, list);
    CutOutline(picture, card);
    EXPECT_TRUE(picture.empty());
}

}  // namespace
