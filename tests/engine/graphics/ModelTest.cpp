#include "engine/graphics/Image.h"
#include "engine/graphics/Model.h"
#include "support/TestWorld.h"

namespace engine {
namespace {

class ModelTest : public TestWorld {
protected:
    ~ModelTest() override { Shapes::Clear(); }

    void WriteCrate() {
        WriteData({{"assets/materials.json", R"({ "Material": {
                        "wood": { "color": "#FF0000", "finish": "satin" },
                        "red Paint": {},
                        "paints/blue": { "color": "#0000FF", "finish": [1, 0.3, 0.75, 0.2], "glow": 0.5 } } })"},
                   {"shapes/crate.json", R"({ "parts": [ { "box": [1, 1, 1], "slot": "wood" },
                                                         { "box": [1, 1, 1], "at": [0, 1, 0], "slot": "red Paint" } ] })"},
                   {"templates/crate.json", R"({ "name": "Crate", "Model": { "shape": "crate",
                                                 "materials": { "red Paint": "paints/blue" } } })"}});
        Shapes::Clear();
    }
};

TEST_F(ModelTest, SlotsWearMaterialsByName) {
    WriteCrate();
    Model& model = *Instantiate(*Template::Find("crate")).GetComponent<Model>();
    ASSERT_EQ(model.SlotCount(), 2);
    const int paint = model.FindSlot("Paint");
    EXPECT_EQ(model.SlotName(paint), "red Paint");
    EXPECT_EQ(model.FindSlot("Glass"), -1);
    EXPECT_EQ(model.GetMaterial(paint).GetColor(), Color::Hex(0x0000FF));
    EXPECT_EQ(model.GetMaterial(paint).GetFinish(), (Finish{1, 0.3f, 0.75f, Effect::Flakes}));
    EXPECT_EQ(&model.GetMaterial(model.FindSlot("wood")), &Material::Get("wood"));
    EXPECT_NEAR(model.LocalBounds().max.y, 2, 1e-4);

    const auto before = model.Materials();
    Material ghost;
    model.CoverWith(&ghost);
    EXPECT_EQ(&model.GetMaterial(paint), &ghost);
    model.CoverWith(nullptr);
    model.SetMaterial(paint, &Material::Get("wood"));
    model.SetMaterials(before);
    EXPECT_EQ(&model.GetMaterial(paint), &Material::Get("paints/blue"));
}

TEST_F(ModelTest, CopiesOfAnObjectKeepTheirOwnPaint) {
    WriteCrate();
    Model& model = *Instantiate(*Template::Find("crate")).GetComponent<Model>();
    model.OwnMaterial("Paint").SetColor(Color::Hex(0x00FF00));
    EXPECT_EQ(Material::Get("paints/blue").GetColor(), Color::Hex(0x0000FF));
    model.SetMesh(std::make_shared<Mesh>(*model.GetMesh()));

    Model& copy = Instantiate(model);
    EXPECT_EQ(copy.GetMesh(), model.GetMesh());
    const int paint = copy.FindSlot("Paint");
    World::Get().DestroyNow(&model.Object());
    EXPECT_EQ(copy.GetMaterial(paint).GetColor(), Color::Hex(0x00FF00));
    EXPECT_TRUE(copy.OwnMaterial(paint).Set("glow", 0.7f));
    EXPECT_EQ(copy.GetMaterial(paint).Glow(), 0.7f);
    EXPECT_FALSE(copy.OwnMaterial(paint).Set("gloww", 0.7f));
}

TEST_F(ModelTest, AMissingTextureIsReportedOnce) {
    ShowLogOnTerminal(false);
    const auto image = Image::Get("no/such");
    EXPECT_EQ(Image::Get("no/such"), image);
    ShowLogOnTerminal(true);
    EXPECT_GT(image->Width(), 0);
    EXPECT_TRUE(Complained("no texture 'no/such'"));
    Image::Clear();
}

}  // namespace
}  // namespace engine
