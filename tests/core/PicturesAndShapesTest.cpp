/*
 * Checks files that are written and read back: pictures saved in the background, and shapes in a
 * text format of corners, triangles and colours. Pictures can be read only after
 * Background::Finish(), since SaveTextureToFile() returns the path before the file is complete.
 * Shapes go through SaveMesh and OpenMesh once as files, and after that broken texts go straight
 * to the parser.
 */
#include "core/ScreenShotUtility.h"
#include "core/developer/OpenMesh.h"
#include "core/developer/SaveMesh.h"
#include "engine/base/files.h"
#include "engine/graphics/Model.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "support/TestWorld.h"

using engine::Picture;
namespace fs = std::filesystem;

namespace core {
namespace {

class PicturesAndShapesTest : public TestWorld {
protected:
    // The format is static and would carry over into other tests after one of them has chosen PPM.
    ~PicturesAndShapesTest() override { ScreenShotUtility::format = ScreenShotUtility::Format::JPG; }
};

TEST_F(PicturesAndShapesTest, EveryPictureGetsAFileOfItsOwn) {
    const Picture picture(2, 1, engine::Color{1, 0, 0, 1});
    const fs::path first = ScreenShotUtility::SaveTextureToFile(picture);  // is still being written
    // The first file may not exist yet, so looking for a free name on disk alone wouldn't keep the
    // two apart.
    const fs::path second = ScreenShotUtility::SaveTextureToFile(picture);
    EXPECT_NE(first, second);
    engine::Background::Finish();
    for (const fs::path& file : {first, second}) {
        EXPECT_TRUE(file.filename().string().starts_with("screen_2x1_"));
        EXPECT_EQ(Picture::Load(file).width, 2);
    }
    ScreenShotUtility::format = ScreenShotUtility::Format::PPM;
    const fs::path plain = ScreenShotUtility::SaveTextureToFile(picture);
    engine::Background::Finish();
    // The length is given because the pixels contain zero bytes, at which a plain literal would
    // end. The header takes 11 bytes and two pixels of three bytes make 6, together 17; alpha
    // isn't written.
    EXPECT_EQ(engine::ReadText(plain), std::string("P6\n2 1\n255\n\xFF\0\0\xFF\0\0", 17));
}

TEST_F(PicturesAndShapesTest, AWrittenShapeComesBackWithItsColours) {
    auto& tool = engine::CreateObject("Tool").AddComponent<SaveMesh>();
    RunFrames(1);  // it makes a cube
    engine::SceneObject& cube = *engine::World::Get().Find("Cube");
    engine::SceneObject& lid = engine::Instantiate(cube, &cube.GetTransform());
    lid.GetTransform().SetLocalPosition({0, 2, 0});
    lid.GetComponent<engine::Model>()->SetColor({1, 0.5f, 0, 1});
    tool.SaveCar(3);

    // The writer puts the number it was given into the file name, while the reader opens one fixed
    // name in the user folder.
    fs::rename(engine::UserFolder() / "Saves/Car/model.vorlk3", engine::UserFolder() / "model.vorlk");
    engine::CreateObject("Reader").AddComponent<OpenMesh>().OnClickOpen();
    const auto models = engine::World::Get().FindDeep("Model")->GetComponentsInChildren<engine::Model>();
    ASSERT_EQ(models.size(), 2u);
    for (const engine::Model* model : models) EXPECT_EQ(model->GetMesh()->TriangleCount(), 12u);
    EXPECT_EQ(models[0]->GetMesh()->vertices[0].color.g, 0.5334923f);
    EXPECT_EQ(models[1]->GetMesh()->vertices[0].color, (engine::Color{1, 0.5f, 0, 1}));
    // The lid's offset has been written into its corners: 2 up plus the cube's own half height of
    // 1 gives 3.
    EXPECT_EQ(models[1]->LocalBounds().max, engine::Vec3(1, 3, 1));
}

TEST_F(PicturesAndShapesTest, BrokenShapesAreNamedAndHarmless) {
    // An "m" ends a section. After three corners and three further triples come two lists of
    // indices, the kind of shape and the colour, so valid indices here run from 0 to 2.
    const std::string corners = "0 0 0v|1 0 0v|0 1 0m|0 0 1n|0 0 1n|0 0 1m|", color = "m|1 1 1 1";
    engine::ShowLogOnTerminal(false);
    for (const std::string& text : {
             std::string(),
             corners + "0 1 2m|0 1 2m|Triangles",          // no colour
             corners + "0 1 3m|0 1 3m|Triangles" + color,  // a corner that isn't there
             corners + "0 -1 2m|0 1 2m|Triangles" + color,
             corners + "0 1m|0 1m|Triangles" + color,
             "0 0m|0 0 1m|0 0 0m|0 0 0m|Triangles" + color,
             "0,5 0 0m|0 0 1m|0 0 0m|0 0 0m|Triangles" + color,
         }) {
        const auto* model = OpenMesh::StrToModel(text).GetComponentInChildren<engine::Model>();
        // A broken text still yields an object with a Model on it, but one without a mesh, so
        // callers have to check the mesh.
        EXPECT_FALSE(model->GetMesh()) << text;
        EXPECT_TRUE(Complained("No mesh found!")) << text;
        engine::ShowLogOnTerminal(false);
    }
    engine::ShowLogOnTerminal(true);
    // Lines go in pairs: the second list reads 0 1 and 1 2. Its four indices would not divide into
    // triangles.
    EXPECT_TRUE(OpenMesh::StrToModel(corners + "0 1 2m|0 1 1 2m|Lines" + color)
                    .GetComponentInChildren<engine::Model>()
                    ->GetMesh());
}

}  // namespace
}  // namespace core
