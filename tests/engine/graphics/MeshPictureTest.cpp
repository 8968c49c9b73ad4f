#include "engine/graphics/MeshPicture.h"

#include "engine/graphics/MeshBuilder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(MeshPicture, ShowsWhatStandsInFront) {
    MeshBuilder builder(Detail::Near);
    builder.surface.finish.effect = Effect::Lit;  // shows its plain colour
    builder.surface.color = Color::Hex(0xFF0000);
    builder.Box({2, 1, 1}, {});
    Mesh mesh = builder.Take();
    builder.surface.color = Color::Hex(0x0000FF);
    builder.Box({0.5f, 1, 1}, {});
    mesh.Append(builder.Take(), Compose({0.75f, 0, 1}, noTurn, Vec3(1)));  // nearer to +z, at its +x end

    const struct {
        Vec3 towards;
        int blueFrom, blueTo;          // columns of 100
    } views[] = {{{0, 0, 1}, 0, 25},   // who looks against +z has +x to the left
                 {{0, 0, -1}, 0, 0}};  // from behind the other one hides it
    for (const auto& view : views) {
        const Picture picture = DrawMesh(mesh, {100, 100}, {view.towards, {0, 0.5f, 0}, 2});
        for (int x = 2; x < 98; x++) {
            if (std::abs(x - view.blueTo) < 2) continue;
            const bool blue = x >= view.blueFrom && x < view.blueTo;
            EXPECT_EQ(picture.At(x, 50)[blue ? 2 : 0], 255) << x;
        }
        EXPECT_EQ(picture.At(50, 20)[3], 0);  // above it there is nothing
        EXPECT_EQ(picture.At(50, 50)[3], 255);
    }
    const MeshView whole = MeshView::Of(mesh, {100, 100}, {0, 0, 1});
    EXPECT_NEAR(whole.width, 2.12f, 1e-3f);
    EXPECT_NEAR(whole.middle.x, 0, 1e-4f);
}

}  // namespace
}  // namespace engine
