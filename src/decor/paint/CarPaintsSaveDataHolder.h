#pragma once

#include "engine/graphics/Material.h"

#include <deque>
#include <memory>
#include <string>

namespace decor {

/// A painted texture, kept in the save as the text of a PNG.
struct CarPaintTextureSaveData {
    std::string paintID;
    std::string base64;  // empty: not painted

    std::shared_ptr<engine::Material> PaintedMaterial;  // wears it

    bool HasPaint() const { return !base64.empty(); }
    /// Makes the material from the text, with all but the picture as in `original`.
    void GeneratePaintedMaterial(const engine::Material& original);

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
    /// Makes pictures and materials from what was saved. A damaged one is left out with a line in the log.
    void OnGameLoaded();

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
