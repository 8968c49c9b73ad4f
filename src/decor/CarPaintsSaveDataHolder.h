#pragma once

#include "engine/graphics/Material.h"

#include <deque>
#include <string>

namespace decor {

/// A painted texture, kept in the save as the text of a PNG.
struct CarPaintTextureSaveData {
    std::string paintID;
    std::string base64;  // empty: not painted

    engine::Ref<engine::Material> PaintedMaterial;  // wears it; none before it was made

    bool HasPaint() const { return !base64.empty(); }

    BOOST_DESCRIBE_CLASS(CarPaintTextureSaveData, (), (paintID, base64), (), ())
};

/// What the player made of one car: its colours, its card and its name.
struct CarPaint {
    int carDataSpecialId = 0;
    CarPaintTextureSaveData carPaintSaveData, carCardPaintSaveData;  // the body, and the card in its pack
    std::string iconBase64;                                          // a PNG of the painted car, or empty
    std::string carName;                                             // empty: as in the catalogue

    std::shared_ptr<engine::Image> Icon;  // of iconBase64

    bool HasName() const { return !carName.empty(); }

    BOOST_DESCRIBE_CLASS(CarPaint, (), (carDataSpecialId, carPaintSaveData, carCardPaintSaveData, iconBase64, carName),
                         (), ())
};

/// The paint jobs of all cars that were ever asked for. They stay where they are until another game begins or is
/// loaded.
struct CarPaintsSaveDataHolder {
    std::deque<CarPaint> carPaintsSaveData;

    CarPaint& GetCarPaintData(int carDataSpecialId);  // made when there is none

    BOOST_DESCRIBE_CLASS(CarPaintsSaveDataHolder, (), (carPaintsSaveData), (), ())
};

}  // namespace decor
