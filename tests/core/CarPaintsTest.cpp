#include "core/record/CarPaintsSaveDataHolder.h"

#include "engine/base/base64.h"
#include "engine/storage/SaveList.h"
#include "support/TestWorld.h"

using CarPaintsTest = TestWorld;

namespace core {

TEST_F(CarPaintsTest, PaintJobsComeBackAndADamagedOneCostsItselfAlone) {
    const auto red = std::make_shared<const engine::Picture>(3, 2, engine::Color::Hex(0xff0000));
    CarPaintsSaveDataHolder paints;
    CarPaint& car = paints.GetCarPaintData(7);
    EXPECT_EQ(&paints.GetCarPaintData(7), &car);
    EXPECT_NE(car.carPaintSaveData.paintID, car.carCardPaintSaveData.paintID);
    EXPECT_FALSE(car.carPaintSaveData.HasPaint());
    EXPECT_FALSE(car.carPaintSaveData.PaintedTexture());

    car.carPaintSaveData.Save(red);
    car.carCardPaintSaveData.base64 = std::string("not a picture");
    CarPaintsSaveDataHolder loaded;
    engine::SaveList(paints).Read(loaded);
    const CarPaint& same = *loaded.Find(7);
    EXPECT_EQ(same.carPaintSaveData.base64.Get(), engine::ToBase64(red->EncodePng()));
    EXPECT_EQ(same.carPaintSaveData.PaintedTexture()->pixels, red->pixels);
    engine::ShowLogOnTerminal(false);
    EXPECT_FALSE(same.carCardPaintSaveData.PaintedTexture());
    engine::ShowLogOnTerminal(true);
    EXPECT_TRUE(Complained("can't be restored"));
    EXPECT_EQ(same.carCardPaintSaveData.base64.Get(), "not a picture");

    car.carPaintSaveData.RemovePaint();
    EXPECT_FALSE(car.carPaintSaveData.HasPaint() || car.carPaintSaveData.PaintedTexture());
}

}  // namespace core
