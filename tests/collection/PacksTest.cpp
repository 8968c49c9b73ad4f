#include "collection/making/packPrints.h"

#include "engine/graphics/Image.h"
#include "engine/text/Texts.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"
#include "support/TestWorld.h"

#include <set>
#include <tuple>

namespace collection {
namespace {

using namespace cars;

using namespace engine;

Bounds BoundsOfPart(const Mesh& mesh, std::string_view material) {
    Bounds bounds;
    for (const MeshPart& part : mesh.parts)
        if (part.material == material)
            for (std::uint32_t i = 0; i < part.count; i++)
                bounds.Include(mesh.vertices[mesh.indices[part.first + i]].position);
    return bounds;
}

TEST(Packs, EveryCarHangsOnItsCard) {
    std::set<std::tuple<std::string, float, float>> prints;
    for (const ToyCar& car : ToyCars::All()) {
        SCOPED_TRACE(car.name);
        const std::string id = std::to_string(car.id);
        const auto far = Shapes::Get("pack:" + id, Detail::Far), wall = Shapes::Get("pack:" + id, Detail::Near);
        const auto close = Shapes::Get("pack:" + id, Detail::Hand);
        EXPECT_EQ(far->TriangleCount(), 2u);
        EXPECT_LE(wall->TriangleCount(), 50u);

        const Bounds card = BoundsOfPart(*close, "packs:card/" + id), car3d = BoundsOfPart(*close, "");
        EXPECT_NEAR(card.Size().x, 0.160f, 1e-4f);
        EXPECT_GT(card.Size().y, 0.2119f);
        EXPECT_LT(card.Size().y, 0.2281f);
        EXPECT_GE(car3d.min.x, card.min.x - 1e-4f) << "the blister is wider than its card";
        EXPECT_LE(car3d.max.x, card.max.x + 1e-4f);
        EXPECT_GT(car3d.max.z, 0.025f);
        for (const Vertex& v : wall->vertices) {
            EXPECT_GE(std::min(v.uv.x, v.uv.y), 0);
            EXPECT_LE(std::max(v.uv.x, v.uv.y), 1);
        }
        EXPECT_TRUE(prints.emplace(PackPicture(car), PackPrint(car).x, PackPrint(car).y).second)
            << "two cars share a print";
    }
}

TEST(Packs, PrintsShowWhatTheyBelongTo) {
    for (int id : {101, 303, 505, 623, 955}) {
        const ToyCar& car = *ToyCars::Find(id);
        const std::shared_ptr<Image> wall = Image::Get(PackPicture(car));
        const Rect print = PackPrint(car);
        const auto at = [&](float x, float y) {  // mm on the card
            return wall->picture.At(int((print.x + print.width * x / cardSize.x) * float(wall->Width())),
                                    int((print.y + print.height * y / cardSize.y) * float(wall->Height())));
        };
        if (car.rarity < 6) {
            const Color foot = ToyCars::Rarities()[car.rarity].color;
            EXPECT_NEAR(at(80, 224)[0], foot.r * 255, 2) << car.name;
            EXPECT_NEAR(at(80, 224)[2], foot.b * 255, 2) << car.name;
        }
        const float axle = 80 + car.plan.wheels.x.back(), floor = cardSize.y - carFloor;
        const std::uint8_t* tyre = at(axle, floor + 1);  // cars drive to the right, seen a little from above
        EXPECT_LT(tyre[0] + tyre[1] + tyre[2], 240) << car.name;
    }
    for (const char* name : {"packs:boxes", "packs:mega", "packs:carton", "packs:card/303", "packs:icon/303"})
        EXPECT_GT(Image::Get(name)->Width(), 200) << name;
}

TEST(Packs, CardsAndBoxesSpeakThePlayersLanguage) {
    for (const char* name : {"packs:card/101", "packs:boxes", "shape:carbox:Basic"}) {
        const std::shared_ptr<Image> print = Image::Get(name);
        const std::vector<std::uint8_t> english = print->picture.pixels;
        Texts::SetLanguage("ar");
        EXPECT_NE(print->picture.pixels, english) << name;
        Texts::SetLanguage("en");
        EXPECT_EQ(print->picture.pixels, english) << name;
    }
}

TEST(Packs, BoxesHaveTheSizesOfTheirShelves) {
    const struct {
        const char* name;
        Vec3 size;
    } boxes[] = {{"carbox:Basic", {0.18f, 0.23f, 0.14f}},
                 {"carbox:VendingMachine", {0.18f, 0.23f, 0.14f}},
                 {"box:mega", {0.36f, 0.30f, 0.30f}},
                 {"box:carton", {0.50f, 0.34f, 0.38f}}};
    for (const auto& box : boxes)
        for (Detail detail : {Detail::Far, Detail::Near, Detail::Hand}) {
            const Bounds bounds = Shapes::Get(box.name, detail)->GetBounds();
            EXPECT_LT(glm::distance(bounds.Size(), box.size), 1e-4f) << box.name;
            EXPECT_NEAR(bounds.min.y, 0, 1e-5f) << box.name;
        }
    EXPECT_GT(Shapes::Get("box:carton_open")->GetBounds().Size().z, 0.45f);  // its flaps hang outwards
    EXPECT_FALSE(Shapes::Exists("carbox:Fastest"));
    EXPECT_FALSE(Shapes::Exists("box:"));
}

class ShownPack : public TestWorld {};

TEST_F(ShownPack, TakesACarIntoItsBlisterAndGivesItBack) {
    auto& pack = Instantiate(*Template::Find("cards/shown")).Need<shopfloor::ToyCarsCardProduct>();
    const Model& card = *pack.Object().GetComponentInChildren<Model>(true);
    for (const int id : {303, 505}) {
        SCOPED_TRACE(id);
        auto& car = *Assets::Find<core::ProductScriptableObjects>(std::to_string(id));
        pack.SetupToyCarCard(car);
        EXPECT_EQ(pack.localProductData, &car);
        EXPECT_FALSE(pack.LastSpawnedCar);
        pack.SpawnCar(car);
        RunFrames(1);
        ASSERT_EQ(pack.carSpawnPoint->ChildCount(), 1);
        EXPECT_TRUE(card.Object().IsActive());
        // Where the car of a whole pack is, too.
        const Bounds loose = pack.LastSpawnedCar->GetComponentInChildren<Model>()->WorldBounds();
        const Mesh &whole = *Shapes::Get(Text("pack:", id), Detail::Hand), &empty = *card.GetMesh(Detail::Hand);
        EXPECT_GT(whole.TriangleCount(), empty.TriangleCount() + 500);
        const Bounds blister = BoundsOfPart(empty, "");
        EXPECT_NEAR(loose.Center().x, blister.Center().x, 0.001f);
        EXPECT_GT(loose.min.z, 0);
        EXPECT_LT(loose.max.z, blister.max.z);
        EXPECT_NEAR(loose.min.y, carFloor / 1000, 0.001f);
    }
    pack.ResetToyCar();
    RunFrames(1);
    EXPECT_EQ(pack.carSpawnPoint->ChildCount(), 0);
    EXPECT_FALSE(card.Object().IsActive());
}

}  // namespace
}  // namespace collection
