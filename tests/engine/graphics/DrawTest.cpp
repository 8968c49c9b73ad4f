#include "engine/data/Template.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/ScreenEffects.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Window.h"
#include "engine/physics/Collider.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

#include <cstdlib>

namespace engine {
namespace {

std::shared_ptr<const Mesh> Cube(float size = 1) {
    auto mesh = std::make_shared<Mesh>();
    for (const Vec3 n : {right, -right, up, -up, forward, -forward}) {
        const Vec3 a = Vec3(n.y, n.z, n.x), b = glm::cross(n, a);
        const auto first = static_cast<std::uint32_t>(mesh->vertices.size());
        for (const Vec2 side : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1)}) {
            Vertex v;
            v.position = (n + a * side.x + b * side.y) * (size / 2);
            v.normal = n;
            mesh->vertices.push_back(v);
        }
        for (const std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) mesh->indices.push_back(first + i);
    }
    mesh->parts = {{"", 0, static_cast<std::uint32_t>(mesh->indices.size())}};
    return mesh;
}

/// Draws into memory: no display is needed.
class DrawTest : public TestWorld {
protected:
    static constexpr int side = 64;

    static void SetUpTestSuite() {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        // Stays open until the program ends: closing unloads the driver, whose own memory then looks lost.
        static Window& window = *new Window("Test", Int2(side, side));
        ASSERT_EQ(Window::Get(), &window);
    }
    static void TearDownTestSuite() { Renderer::ForgetCard(); }

    DrawTest() {
        GraphicsSettings::Apply({.resolution = {side, side}});
        camera = &CreateObject("Eye").AddComponent<Camera>();
        camera->clear = ClearMode::Color;
        camera->fieldOfView = 90;
        camera->GetTransform().SetPosition({0, 0, -5});
    }

    Model& AddCube(Vec3 place, Color color) {
        SceneObject& object = CreateObject("Cube");
        object.GetTransform().SetPosition(place);
        Model& model = object.AddComponent<Model>();
        model.SetMesh(Cube(2));
        model.SetColor(color);
        return model;
    }

    /// What stands out at a place of the picture, 0..1 from the lower left: "red", "green", "blue", "white", "" for
    /// nothing at all.
    static std::string At(const Picture& picture, float x, float y) {
        const std::uint8_t* p = picture.At(int(x * float(picture.width)), int((1 - y) * float(picture.height)));
        if (p[3] < 128) return "";
        const int most = std::max({p[0], p[1], p[2]}), least = std::min({p[0], p[1], p[2]});
        if (most - least < 60) return most > 150 ? "white" : "dark";
        return p[0] == most ? "red" : p[1] == most ? "green" : "blue";
    }
    std::string Seen(float x = 0.5f, float y = 0.5f) const { return At(camera->TakePicture(side, side), x, y); }

    Ref<Camera> camera;
};

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

TEST_F(DrawTest, ThingsAreWhereTheyStand) {
    AddCube({3, 0, 0}, red);
    AddCube({0, 3, 0}, green);
    AddCube({0, 0, 9}, red);
    AddCube({0, 0, 3}, blue);  // before the red one
    for (const bool rested : {false, true}) {
        if (rested) RunSeconds(1);
        const Picture picture = camera->TakePicture(side, side);
        EXPECT_EQ(At(picture, 0.80f, 0.5f), "red") << rested;
        EXPECT_EQ(At(picture, 0.5f, 0.80f), "green") << rested;
        EXPECT_EQ(At(picture, 0.5f, 0.5f), "blue") << rested;
        EXPECT_EQ(At(picture, 0.2f, 0.2f), "") << rested;
        EXPECT_EQ(camera->GetView({side, side}).ToScreen({3, 0, 0}).x, 0.8f * side);
    }
}

TEST_F(DrawTest, EveryChangeShowsAtOnce) {
    Model& model = AddCube({0, 0, 0}, red);
    SceneObject& object = model.Object();
    Material shared;
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"green", [&] { model.SetColor(green), model.OwnMaterial(0).SetImage(nullptr); }},
        {"blue", [&] { model.SetColor({}), model.OwnMaterial(0).SetColor(blue); }},
        {"red", [&] { model.CoverWith(&shared), shared.SetColor(red); }},
        {"green", [&] { shared.SetColor(green); }},
        {"blue", [&] { model.CoverWith(nullptr); }},
        {"red",
         [&] { model.OwnMaterial(0).SetImage(Image::Make(Picture(4, 4, red))), model.OwnMaterial(0).SetColor({}); }},
        {"",
         [&] {
             object.GetTransform().SetPosition({0, 9, 0});
         }},
        {"red",
         [&] {
             object.GetTransform().SetPosition({0, 0, 0});
         }},
        {"", [&] { object.SetLayer(5), camera->layers = LayerMask::All().Without(LayerMask::Of(5)); }},
        {"red", [&] { object.SetLayer(0); }},
        {"", [&] { object.SetActive(false); }},
        {"red", [&] { object.SetActive(true); }},
        {"", [&] { Destroy(&object), RunFrames(1); }},
    };
    for (const bool rested : {false, true})
        for (std::size_t i = 0; i < std::size(changes) - (rested ? 0 : 1); i++) {
            changes[i].second();
            EXPECT_EQ(Seen(), changes[i].first) << "change " << i << (rested ? " of a resting thing" : "");
            if (rested) RunSeconds(0.5f);
        }
}

TEST_F(DrawTest, WhatLeavesTakesItsShadowAlong) {
    Model& floor = AddCube({0, -3, 0}, {});
    floor.GetTransform().SetLocalScale({6, 1, 6});
    floor.Object().AddComponent<BoxCollider>().SetSize({2, 2, 2});
    camera->GetTransform().SetPosition({0, 6, 0});
    camera->GetTransform().SetRotation(FromEuler({90, 0, 0}));
    const auto middle = [&] { return int(camera->TakePicture(side, side).At(side / 2, side / 2)[1]); };
    RunSeconds(1);
    const int bare = middle();
    Model& cube = AddCube({0, -0.9f, 0}, blue);
    RunSeconds(1);
    EXPECT_LT(middle(), bare - 30);
    for (const bool asTheyLeave : {false, true}) {
        camera->GetTransform().SetPosition({0, 80, 0});  // nobody is near when it goes
        if (!asTheyLeave) middle();
        cube.GetTransform().SetPosition({100, 0, 0});
        RunSeconds(0.1f);
        camera->GetTransform().SetPosition({0, 6, 0});
        EXPECT_NEAR(middle(), bare, 3);
        cube.GetTransform().SetPosition({0, -0.9f, 0});
        RunSeconds(1);
        EXPECT_LT(middle(), bare - 30) << "it has come back";
    }
}

TEST_F(DrawTest, WindowsAreLitInTheEvening) {
    Image::AddSource("test window", [](std::string_view) {
        Picture both(2, 2, red);  // by day above, in the evening below
        for (const int x : {0, 1}) std::swap(both.At(x, 1)[0], both.At(x, 1)[2]);
        return both;
    });
    WriteData({{"assets/materials.json", R"({ "Material": { "window": { "texture": "test window",
                    "offset": [0, 0.25], "nightOffset": [0, 0.5], "nightGlow": 1 } } })"}});
    Model& model = AddCube({0, 0, 0}, {});
    model.SetMaterial(0, &Material::Get("window"));
    Daylight& daylight = CreateObject("Daylight").AddComponent<Daylight>();
    RunSeconds(1);
    EXPECT_EQ(Seen(), "red");
    daylight.SetEvening(1);
    RunFrames(1);
    EXPECT_EQ(Seen(), "blue");
}

TEST_F(DrawTest, ARoomWithLightOfItsOwnShowsTheEveningOutside) {
    LightSetting room;
    room.day = Vec3(3);
    room.lamps = Vec3(2);
    Daylight& daylight = CreateObject("Daylight").AddComponent<Daylight>();
    EXPECT_EQ(Daylight::Now(1, &room).day, room.day);
    daylight.SetEvening(1);
    const LightOfDay evening = Daylight::Now(1, &room);
    EXPECT_EQ(evening.day, LightOfDay().day);
    EXPECT_EQ(evening.sun, Vec3(0));
    EXPECT_EQ(evening.lamps, room.lamps);
    EXPECT_EQ(Daylight::Now(1, &room, false).day, room.day) << "without a window it is no evening";
}

TEST_F(DrawTest, TheLampsOfThePlayersRoomDontLightWhatAnotherCameraSeesOutside) {
    WriteData(
        {{"assets/light.json", R"({ "LightSetting": { "cellar": { "sun": 0, "day": 0, "lamps": 0 } } })"},
         {"templates/cellar.json", R"({ "Room": { "size": [4, 4, 4], "center": [0, 0, 0], "light": "cellar" } })"}});
    CreateObject("Daylight").AddComponent<Daylight>();
    Instantiate(*Template::Find("cellar"), camera->GetTransform().Position(), noTurn);
    AddCube({0, 0, 10}, red);
    Camera& map = CreateObject("Map").AddComponent<Camera>();
    map.GetTransform().SetPosition({0, 0, 5});
    map.clear = ClearMode::Color;
    map.order = 1;
    RunFrames(1);
    ASSERT_EQ(Camera::Main(), camera.Get());
    ASSERT_TRUE(Room::At(camera->GetTransform().Position())->Setting());
    EXPECT_EQ(At(map.TakePicture(side, side), 0.5f, 0.5f), "red");
}

TEST_F(DrawTest, WhatIsPaintedOnASheetShowsFromAfar) {
    const auto sheet = Image::Make(Picture(256, 256, green), false);
    Sprite& sign = CreateObject("Sign").AddComponent<Sprite>();
    sign.SetImage(sheet);
    sign.height = 2;
    EXPECT_EQ(Seen(), "green");
    for (int y = 101; y < 155; y++)
        for (int x = 101; x < 155; x++) std::copy_n(Picture(1, 1, red).pixels.data(), 4, sheet->picture.At(x, y));
    sheet->Changed(101, 101, 54, 54);
    const Picture picture = camera->TakePicture(side, side);
    EXPECT_EQ(At(picture, 0.5f, 0.5f), "red");
    EXPECT_EQ(At(picture, 0.44f, 0.5f), "green");
}

TEST_F(DrawTest, CamerasStackAndDrawIntoPictures) {
    AddCube({0, 0, 0}, red);
    AddCube({0, 0, 3}, blue).Object().SetLayer(5);
    Camera& second = CreateObject("Second eye").AddComponent<Camera>();
    second.GetTransform().SetPosition({0, 0, -5});
    second.order = 1;
    second.clear = ClearMode::Depth;
    second.layers = LayerMask::Of(5);
    camera->layers = LayerMask::Of(0);
    RunFrames(1);
    EXPECT_EQ(At(Renderer::Screenshot(), 0.5f, 0.5f), "blue");  // although it is farther away
    EXPECT_EQ(Camera::Main(), camera.Get());
    EXPECT_TRUE(Renderer::LastPicture(*camera, {16, 9}).Empty()) << "the second eye drew over it";

    second.target = Image::MakeTarget(32, 32);
    second.clear = ClearMode::Color;
    RunFrames(1);
    EXPECT_EQ(At(Renderer::Screenshot(), 0.5f, 0.5f), "red");
    const Picture last = Renderer::LastPicture(*camera, {16, 9});
    EXPECT_EQ(At(last, 0.5f, 0.5f), "red");
    EXPECT_EQ(At(last, 0.1f, 0.5f), At(Renderer::Screenshot(), 0.1f, 0.5f));
    EXPECT_EQ(At(second.target->Read(), 0.5f, 0.5f), "blue");
    EXPECT_EQ(At(second.target->Read(), 0.1f, 0.1f), "");
}

TEST_F(DrawTest, WhatIsPaintedOnAPictureIsSeenAndNothingElse) {
    Sprite& sprite = CreateObject("Sheet").AddComponent<Sprite>();
    const auto image = Image::Make(Picture(side, side, red), false);
    sprite.SetImage(image);
    sprite.height = 10;  // all that is seen
    sprite.glowing = true;
    EXPECT_EQ(Seen(), "red");
    image->picture = Picture(side, side, green);
    constexpr int part = side / 4;
    image->Changed(-part, -part, 2 * part, 2 * part);
    image->Changed(side - part, side - part, 2 * part, 2 * part);
    EXPECT_EQ(Seen(0.1f, 0.9f), "green");
    EXPECT_EQ(Seen(0.9f, 0.1f), "green");
    EXPECT_EQ(Seen(), "red") << "nobody said that the middle has changed";
    for (const float at : {0.3f, 0.5f, 0.7f})
        image->Changed(int(at * side) - part, int(at * side) - part, 2 * part, 2 * part);
    EXPECT_EQ(Seen(), "green");
}

TEST_F(DrawTest, TheWorldStandsStillBehindAScreen) {
    SceneObject& cube = AddCube({0, 0, 0}, red).Object();
    RunFrames(1);
    cube.SetActive(false);
    const std::pair<Renderer::Backdrop, const char*> seen[] = {
        {Renderer::Backdrop::Kept, "red"}, {Renderer::Backdrop::None, "dark"}, {Renderer::Backdrop::Live, "dark"}};
    for (const auto& [backdrop, color] : seen) {
        Renderer::backdrop = backdrop;
        Renderer::DrawFrame();
        EXPECT_EQ(At(Renderer::Screenshot(), 0.5f, 0.5f), color);
    }
}

TEST_F(DrawTest, BoxesHideEachOthersSidesUntilOneIsTaken) {
    WriteData({{"palette.json", "{}"},
               {"shapes/box.json", R"({ "box": 0.5, "color": "#00FF00", "faces": { "back": "#FF0000" } })"}});
    Shapes::Clear();
    for (const float distance : {1.0f, 4.0f}) {  // from afar joints of 2 cm count as none
        camera->GetTransform().SetPosition({0, 0.25f, -0.25f - distance});
        std::vector<SceneObject*> row;
        for (int i = 0; i < 4; i++) {
            row.push_back(&CreateObject("Box"));
            row.back()->GetTransform().SetPosition({0, 0, i * (distance > 3 ? 0.52f : 0.501f)});
            row.back()->AddComponent<Model>().SetShape("box");
        }
        const auto triangles = [&] {
            const int before = Renderer::LastFrame().triangles;
            EXPECT_EQ(Seen(), "red") << distance;
            return Renderer::LastFrame().triangles - before;
        };
        triangles();
        RunSeconds(0.5f);
        triangles();
        EXPECT_EQ(triangles(), 2) << distance;  // the front of the first; the others' are covered
        for (int i = 0; i < 3; i++) {
            row[static_cast<std::size_t>(i)]->SetActive(false);
            EXPECT_EQ(Seen(), "red") << "behind box " << i << " from " << distance;  // and not into the next one
        }
        row[2]->SetActive(true);
        RunSeconds(0.5f);
        row[2]->GetTransform().SetPosition({2, 0, 0});
        EXPECT_EQ(Seen(), "red");
        for (SceneObject* box : row) Destroy(box);
        RunFrames(1);
    }
    Shapes::Clear();
}

TEST_F(DrawTest, ShelvesHideWhatStandsBehindThemUntilTheyGo) {
    WriteData({{"palette.json", "{}"},
               {"shapes/ball.json", R"({ "ball": [0.4, 0.4, 0.4], "color": "#00FF00" })"},
               {"shapes/shelf.json", R"({ "color": "#FF0000", "parts": [
                    { "box": [1.52, 2, 0.02] }, { "box": [0.04, 2, 0.4], "at": [0.78, 0, -0.19], "mirror": "x" } ] })"},
               {"templates/shelf.json", R"({ "name": "Shelf", "Model": { "shape": "shelf", "baked": true } })"}});
    Shapes::Clear();
    camera->GetTransform().SetPosition({0, 1, -2});
    std::vector<SceneObject*> row;
    for (const float x : {-0.8f, 0.8f}) row.push_back(&Instantiate(*Template::Find("shelf"), {x, 0, 0}, noTurn));
    SceneObject& ball = CreateObject("Ball");
    ball.AddComponent<Model>().SetShape("ball");
    const auto triangles = [&](Vec3 place) {
        ball.GetTransform().SetPosition(place);
        RunSeconds(0.5f);
        Seen();
        const int before = Renderer::LastFrame().triangles;
        Seen();
        return Renderer::LastFrame().triangles - before;
    };
    const int shelves = triangles({0, -50, 0});
    EXPECT_EQ(triangles({-0.8f, 0.8f, 1}), shelves);
    EXPECT_EQ(triangles({0, 0.8f, 1}), shelves) << "shelves that touch are one panel";
    row[1]->GetTransform().SetPosition({0.81f, 0, 0});
    EXPECT_GT(triangles({0, 0.8f, 1}), shelves) << "between two others one sees something";
    row[1]->GetTransform().SetPosition({0.8f, 0, 0});
    EXPECT_GT(triangles({-0.8f, 2.4f, 1}), shelves) << "above them";
    EXPECT_EQ(Seen(0.37f, 0.77f), "green");
    EXPECT_GT(triangles({-0.8f, 0.8f, -0.5f}), shelves) << "before them";
    triangles({-0.8f, 0.8f, 1});
    EXPECT_EQ(Seen(0.37f), "red");
    row[0]->GetTransform().SetPosition({-5, 0, 0});
    EXPECT_EQ(Seen(0.37f), "green");
    Shapes::Clear();
}

TEST_F(DrawTest, OutlinesRunRoundThings) {
    AddCube({0, 0, 0}, red).SetOutline(green, 16);  // its front fills 0.375 to 0.625
    const auto seen = [&](float x) { return At(camera->TakePicture(360, 360), x, 0.5f); };
    EXPECT_EQ(seen(0.50f), "red");
    EXPECT_EQ(seen(0.64f), "green");
    EXPECT_EQ(seen(0.70f), "");
    AddCube({1.6f, 0, -2}, blue);  // hides its right side
    EXPECT_EQ(seen(0.64f), "blue");
    EXPECT_EQ(seen(0.36f), "green");
    const auto picture = camera->TakePicture(360, 360);
    for (float x = 0.5f; x < 1; x += 0.01f) EXPECT_NE(At(picture, x, 0.5f), "green") << "round what hides it, at " << x;
}

TEST_F(DrawTest, EverySettingWorksWhileItRuns) {
    AddCube({0, 0, 0}, red);
    CreateObject("Light").AddComponent<MovingLight>();
    ScreenEffects& effects = CreateObject("Effects").AddComponent<ScreenEffects>();
    const std::function<void(GraphicsSettings&)> changes[] = {
        [](auto& s) { s.smoothing = Smoothing::Samples4; },
        [](auto& s) { s.smoothing = Smoothing::Off; },
        [](auto& s) { s.shadows = ShadowKind::Hard, s.shadowSize = 512; },
        [](auto& s) { s.shadows = ShadowKind::None; },
        [](auto& s) { s.renderScale = 0.5f; },
        [](auto& s) { s.textureReduction = 2; },
        [](auto& s) { s.brightness = 1; },
        [](auto& s) {
            s.resolution = {96, 80};
        },
        [&](auto&) { effects.blur = 0.2f, effects.vignette = 0.5f, effects.colorFringe = 0.5f; },
        [&](auto&) { effects.focusBlur = 1, effects.focus = 4; },
    };
    for (const auto& change : changes) {
        GraphicsSettings settings = GraphicsSettings::Current();
        change(settings);
        GraphicsSettings::Apply(settings);
        RunFrames(1);
        const Picture picture = Renderer::Screenshot();
        EXPECT_EQ(Int2(picture.width, picture.height), settings.resolution);
        EXPECT_EQ(At(picture, 0.5f, 0.5f), "red") << "change " << &change - changes;
    }
    effects.saturation = -1;
    RunFrames(1);
    EXPECT_THAT(At(Renderer::Screenshot(), 0.5f, 0.5f), testing::AnyOf("white", "dark"));
}

}  // namespace
}  // namespace engine
