#include "collection/CarLook.h"

#include "collection/making/packPrints.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/MeshPicture.h"
#include "support/TestWorld.h"

#include <cmath>

namespace collection {
namespace {

using namespace engine;

/// The mean colour of what is seen in the middle of a picture.
Vec3 Middle(const Picture& picture, Rect part = {0.3f, 0.3f, 0.4f, 0.4f}) {
    Vec4 sum(0);
    for (int y = int(part.y * float(picture.height)); y < int((part.y + part.height) * float(picture.height)); y++)
        for (int x = int(part.x * float(picture.width)); x < int((part.x + part.width) * float(picture.width)); x++) {
            const std::uint8_t* p = picture.At(x, y);
            sum += Vec4(p[0], p[1], p[2], 255) * (float(p[3]) / 255);
        }
    return Vec3(sum) / std::max(sum.a, 1.0f);
}

class CarLookTest : public TestWorld {
protected:
    CarLookTest() { CreateObject("Record").AddComponent<core::ScriptableSaver>(); }
    ~CarLookTest() override { Paint({}); }

    static constexpr int id = 101;

    static void Paint(std::shared_ptr<const Picture> body) {
        auto& record = core::PlayerDatabase::Instance()->carPaintsSaveData.GetCarPaintData(id).carPaintSaveData;
        body ? record.Save(body) : record.RemovePaint();
        CarLook::Repaint(id);
    }

    /// As it is seen everywhere.
    static std::map<std::string, Vec3> Looks() {
        std::map<std::string, Vec3> looks;
        const auto draw = [&](const std::string& shape, Detail detail, const char* what) {
            const auto mesh = Shapes::Get(shape, detail);
            constexpr Int2 size(90, 60);
            looks[what] = Middle(DrawMesh(*mesh, size, MeshView::Of(*mesh, size, {0, 0.1f, -1})));
        };
        draw(CarLook::Loose(id), Detail::Far, "on the shelf");
        draw(CarLook::Loose(id), Detail::Near, "near");
        draw(CarLook::Loose(id), Detail::Hand, "in the hand");
        draw(CarLook::Racing(id), Detail::Near, "racing");
        looks["in lists"] = Middle(Image::Get(CarLook::Icon(id))->picture);
        looks["beside the laps"] = Middle(Image::Get(CarLook::FromTheSide(id))->picture);
        const cars::ToyCar& car = *cars::ToyCars::Find(id);
        const Rect card = PackPrint(car);  // the car is a little below the middle
        looks["in its pack"] =
            Middle(Image::Get(PackPicture(car))->picture,
                   {card.x + 0.4f * card.width, card.y + 0.73f * card.height, 0.2f * card.width, 0.05f * card.height});
        return looks;
    }
};

TEST_F(CarLookTest, ThePaintIsSeenEverywhereAndGoneAfterAReset) {
    const auto before = Looks();
    Paint(std::make_shared<const Picture>(64, 64, Color::Hex(0x1030E0)));
    for (const auto& [where, color] : Looks()) {
        SCOPED_TRACE(where);
        EXPECT_GT(color.b, 1.5f * std::max(color.r, color.g)) << color.r << " " << color.g << " " << color.b;
    }
    const auto pack = Shapes::Get(CarLook::OnCard(id), Detail::Hand);
    EXPECT_TRUE(std::any_of(pack->parts.begin(), pack->parts.end(),
                            [](const MeshPart& part) { return part.material == CarLook::Body(id); }));

    Paint(std::make_shared<const Picture>(64, 64, Color()));
    for (const auto& [where, color] : Looks()) {
        SCOPED_TRACE(where);
        EXPECT_GT(std::min({color.r, color.g, color.b}), 0.75f * std::max({color.r, color.g, color.b}));
    }

    Paint({});
    EXPECT_EQ(Looks(), before);
}

/// Painting begins with the colours that the car has.
TEST_F(CarLookTest, TheFirstBrushStrokeChangesNothingElse) {
    const auto before = Looks();
    Paint(std::make_shared<const Picture>(Image::Get(CarLook::Body(id))->picture));
    for (const auto& [where, color] : Looks()) EXPECT_LT(glm::distance(color, before.at(where)), 12) << where;
}

}  // namespace
}  // namespace collection
