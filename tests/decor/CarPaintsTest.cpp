#include "decor/paint/CarPaintsSaveDataHolder.h"

#include "engine/base/base64.h"
#include "engine/graphics/Image.h"
#include "support/TestWorld.h"

using CarPaintsTest = TestWorld;

namespace decor {

TEST_F(CarPaintsTest, PaintJobsComeBackAndADamagedOneCostsItselfAlone) {
    const std::string red = engine::ToBase64(engine::Picture(3, 2, engine::Color::Hex(0xff0000)).EncodePng());
    CarPaintsSaveDataHolder paints;
    CarPaint& car = paints.GetCarPaintData(7);
    EXPECT_EQ(&paints.GetCarPaintData(7), &car);
    EXPECT_NE(car.carPaintSaveData.paintID, car.carCardPaintSaveData.paintID);
    EXPECT_FALSE(car.carPaintSaveData.HasPaint());
    car.OnGameLoaded();
    EXPECT_FALSE(car.carPaintSaveData.PaintedMaterial);

    car.carPaintSaveData.base64 = red;
    car.carCardPaintSaveData.base64 = "not a picture";
    car.iconBase64 = red;
    engine::ShowLogOnTerminal(false);
    car.OnGameLoaded();
    engine::ShowLogOnTerminal(true);
    EXPECT_TRUE(Complained("The painted card of car 7 can't be restored"));
    EXPECT_FALSE(car.carCardPaintSaveData.PaintedMaterial);
    ASSERT_TRUE(car.Icon);
    EXPECT_EQ(car.Icon->Width(), 3);
    EXPECT_EQ(car.carPaintSaveData.PaintedMaterial->GetImage()->picture.At(0, 0)[0], 255);
}

}  // namespace decor
