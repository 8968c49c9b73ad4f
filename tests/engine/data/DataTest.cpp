#include "engine/data/DataCheck.h"
#include "engine/data/describe.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace engine {
namespace {

enum class Mood { Calm, Wild };
BOOST_DESCRIBE_ENUM(Mood, Calm, Wild)

struct Price {
    float amount = 1;
    std::string unit = "$";
};
BOOST_DESCRIBE_STRUCT(Price, (), (amount, unit))

class Paint : public Asset {
public:
    Color color;
    Ref<Paint> next;
    BOOST_DESCRIBE_CLASS(Paint, (Asset), (color, next), (), ())
};
REGISTER_ASSET(Paint)

class Lamp : public Component {
public:
    int watts = 40;
    Mood mood = Mood::Calm;
    Price price;
    std::vector<Vec3> spots;
    Ref<Paint> paint;
    Ref<Lamp> twin;
    Ref<SceneObject> pattern;
    Event<> onClick;
    Event<float> onDim;
    std::vector<std::string> heard;

    void Dim(float share) { heard.push_back("dim " + std::to_string(static_cast<int>(share * 100))); }
    void Hang(Mood m, SceneObject* where) { heard.push_back((m == Mood::Wild ? "wild " : "calm ") + where->Name()); }

    BOOST_DESCRIBE_CLASS(Lamp, (Component),
                         (watts, mood, price, spots, paint, twin, pattern, onClick, onDim, Dim, Hang), (), ())
};
REGISTER_COMPONENT(Lamp)

using DataTest = TestWorld;

TEST_F(DataTest, ASceneIsReadWithAllItPointsTo) {
    WriteData({{"assets/paints/warm.json", R"({ "Paint": { "sun": { "color": "#FFC43A", "next": "coral" },
                                                           "coral": { "color": "#F0604F", "next": "paints/sun" } } })"},
               {"templates/lamp.json", R"({ "name": "Lamp", "Lamp": { "watts": 60, "twin": "Bulb" },
                                            "children": [ { "name": "Bulb", "Lamp": {} } ] })"},
               {"scenes/street.json", R"({ "objects": [ { "name": "Post", "Lamp": {} } ] })"},
               {"scenes/room.json", R"({ "include": ["street"], "objects": [
                 // comments are welcome
                 { "name": "A", "template": "lamp", "position": [1, 2, 3], "rotation": [0, 90, 0],
                   "Lamp": { "mood": "Wild", "price": { "amount": 2.5 }, "spots": [[1, 1, 1], [2, 2, 2]], "paint": "sun",
                             "pattern": "template:lamp",
                             "onClick": [ { "call": "../Post:Lamp.Hang", "with": ["Wild", { "object": "Bulb" }] }, "Bulb.SetActive" ],
                             "onDim": "/Post:Lamp.Dim" },
                   "inside": { "Bulb": { "Lamp": { "watts": 5 } } } } ] })"}});
    ASSERT_TRUE(Scenes::Load("room"));
    EXPECT_THAT(DataReader::Problems(), ElementsAre());
    Lamp& lamp = *World::Get().Find("A")->GetComponent<Lamp>();
    EXPECT_EQ(lamp.watts, 60);
    EXPECT_EQ(lamp.mood, Mood::Wild);
    EXPECT_EQ(lamp.price.amount, 2.5f);
    EXPECT_EQ(lamp.price.unit, "$");
    EXPECT_EQ(lamp.spots[1], Vec3(2));
    EXPECT_EQ(lamp.paint->next->next, lamp.paint);
    EXPECT_EQ(lamp.twin->watts, 5);
    EXPECT_EQ(lamp.twin->Object().Parent(), &lamp.Object());
    EXPECT_TRUE(lamp.pattern->IsTemplate());
    EXPECT_NEAR(lamp.GetTransform().Forward().x, 1, 1e-5);
    Lamp& post = *World::Get().Find("Post")->GetComponent<Lamp>();
    lamp.onDim.Raise(0.25f);
    ShowLogOnTerminal(false);
    lamp.onClick.Raise();
    ShowLogOnTerminal(true);
    EXPECT_THAT(post.heard, ElementsAre("dim 25", "wild Bulb"));
    EXPECT_TRUE(Complained("too few arguments"));  // SetActive has nothing to go by
}

TEST_F(DataTest, ATemplateIsPicturedByTheNearestShape) {
    WriteData({{"templates/bins.json", R"({ "templates": {
                   "bin": { "Model": { "shape": "shop/bin" }, "children": [ { "Model": { "shape": "shop/lid" } } ] },
                   "flat_bin": { "template": "bin", "Model": { "baked": true } },
                   "red_bin": { "template": "flat_bin", "Model": { "shape": "shop/bin main=red" } },
                   "place": { "children": [ { "template": "bin" } ] },
                   "circle": { "template": "circle" } } })"}});
    const std::pair<const char*, const char*> pictures[] = {
        {"bin", "shape:shop/bin"},
        {"flat_bin", "shape:shop/bin"},
        {"red_bin", "shape:shop/bin main=red"},
        {"place", ""},
        {"circle", ""},
    };
    for (const auto& [id, picture] : pictures) EXPECT_EQ(Template::Find(id)->Picture(), picture) << id;
}

TEST_F(DataTest, FaultsAreNamedAndTheRestStands) {
    WriteData(
        {{"scenes/bad.json", R"({ "objects": [ { "name": "A", "Lamp": { "watts": "many", "volts": 3, "mood": "Sad",
                 "twin": "Nobody", "paint": "nothing", "onClick": "A:Lamp.Fly", "spots": [[1, 2]] }, "Lump": {} },
                 { "name": "B", "Lamp": { "watts": 7, "mood": 9 } }, { "template": "sign" } ] })"},
         {"templates/sign.json", R"({ "name": "Sign", "Lamp": { "twin": "/B" } })"},
         {"scenes/broken.json", "{ \"objects\": [ }"},
         {"scenes/twice.json", R"({ "objects": [ { "name": "A", "name": "B" } ] })"}});
    ShowLogOnTerminal(false);
    EXPECT_TRUE(Scenes::Load("bad"));
    EXPECT_FALSE(Scenes::Load("broken"));  // and the old scene stays
    EXPECT_FALSE(Scenes::Load("twice"));
    ShowLogOnTerminal(true);
    EXPECT_EQ(World::Get().Find("B")->GetComponent<Lamp>()->watts, 7);
    for (const char* fault : {"A/Lamp/watts: expected a whole number", "A/Lamp/volts: Lamp has no field",
                              "A/Lamp/mood: expected one of Calm, Wild", "B/Lamp/mood: expected one of",
                              "no object 'Nobody'", "no asset 'nothing'", "no operation 'A:Lamp.Fly'",
                              "spots/0: expected 3 numbers", "A/Lump: there is no component",
                              "a template outlives the scene", "scenes/broken.json: parse error", "stands twice"})
        EXPECT_TRUE(Complained(fault)) << fault;
}

TEST_F(DataTest, ScenesChangeOverFramesAndKeepWhatOutlivesThem) {
    WriteData({{"scenes/one.json", R"({ "objects": [ { "name": "Old" }, { "name": "Manager" } ] })"},
               {"scenes/two.json", R"({ "include": ["three"], "objects": [ { "name": "New" } ] })"},
               {"scenes/three.json", R"({ "objects": [] })"}});
    Scenes::Load("one");
    World::Get().KeepThroughScenes(*World::Get().Find("Manager"));
    const auto loading = Scenes::LoadAsync("two");
    loading->allowSwitch = false;
    RunFrames(10);
    EXPECT_FLOAT_EQ(loading->Progress(), 0.9f);
    EXPECT_TRUE(World::Get().Find("Old"));
    loading->allowSwitch = true;
    RunFrames(1);
    EXPECT_TRUE(loading->IsDone());
    EXPECT_FALSE(World::Get().Find("Old"));
    EXPECT_TRUE(World::Get().Find("New"));
    EXPECT_TRUE(World::Get().Find("Manager"));
    EXPECT_EQ(Scenes::Active(), "two");
}

TEST_F(DataTest, TheCheckReadsEverythingAndWakesNothing) {
    WriteData({{"scenes/room.json", R"({ "include": ["part"], "objects": [ { "name": "A", "Lamp": {} } ] })"},
               {"scenes/part.json", R"({ "objects": [ { "name": "B", "Lamp": { "twin": "/A" } } ] })"},  // only with A
               {"scenes/cut.json", "{ \"objects\": "},
               {"templates/lamp.json", R"({ "name": "Lamp", "Lamp": { "watts": "many" } })"},
               {"assets/paints.json", R"({ "Paint": { "sun": { "next": "moon" } } })"},
               {"texts/en/Shop.json", R"({ "open": "Open" })"},
               {"texts/tr/Shop.json", R"({ })"},
               {"layers.json", R"({ "names": ["Default"], "ignore": [["Default", "Wall"]] })"},
               {"scene/typo.json", "{}"}});
    CreateObject("left over");
    ShowLogOnTerminal(false);
    const std::vector<std::string> faults = DataCheck::Run();
    using testing::AllOf, testing::HasSubstr, testing::StartsWith;
    const auto fault = [](const char* file, const char* text) { return AllOf(StartsWith(file), HasSubstr(text)); };
    EXPECT_THAT(faults, testing::UnorderedElementsAre(
                            fault("scenes/cut.json", "unexpected end"), fault("templates/lamp.json", "whole number"),
                            fault("assets/paints.json, sun/next", "no asset 'moon'"),
                            fault("texts/tr/Shop.json, open", "missing"), fault("layers.json", "no layer 'Wall'"),
                            fault("scene:", "nothing in the game reads this")));
    EXPECT_EQ(World::Get().ObjectCount(), 0u);
    for (const std::string& one : faults) EXPECT_TRUE(Complained(one));
}

}  // namespace
}  // namespace engine
