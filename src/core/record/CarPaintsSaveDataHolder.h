#pragma once

#include "engine/graphics/Picture.h"
#include "engine/storage/SharedText.h"

#include <boost/describe/class.hpp>

#include <deque>
#include <memory>
#include <string>

namespace core {

/// A picture in a saved game: the text of a PNG. Both are made in the background; it is decoded when somebody asks.
engine::SharedText ToSavedPicture(std::shared_ptr<const engine::Picture> picture);
/// Null when there is none, or, with a line in the log, when it is damaged.
std::shared_ptr<const engine::Picture> FromSavedPicture(const engine::SharedText& base64, const std::string& what);

/// Something that the player painted by hand.
struct CarPaintTextureSaveData {
    std::string paintID;
    engine::SharedText base64;  // empty: not painted

    bool HasPaint() const { return !base64.Empty(); }
    void Save(std::shared_ptr<const engine::Picture> painted);
    void RemovePaint();
    /// Null when it isn't painted or can't be read.
    std::shared_ptr<const engine::Picture> PaintedTexture() const;

    BOOST_DESCRIBE_CLASS(CarPaintTextureSaveData, (), (paintID, base64), (), ())

private:
    std::shared_ptr<const engine::Picture> latest;  // saved in this session, so that it needn't be decoded
};

/// What the player made of one car: its colours, its card and its name.
struct CarPaint {
    int carDataSpecialId = 0;
    CarPaintTextureSaveData carPaintSaveData, carCardPaintSaveData;  // the body, and the card in its pack
    engine::SharedText iconBase64;                                   // the painted car, or empty
    std::string carName;                                             // empty: as in the catalogue

    bool HasName() const { return !carName.empty(); }

    BOOST_DESCRIBE_CLASS(CarPaint, (), (carDataSpecialId, carPaintSaveData, carCardPaintSaveData, iconBase64, carName),
                         (), ())
};

/// The paint jobs of all cars that were ever asked for. They stay where they are until another game begins or is
/// loaded. After changing one, call collection::CarLook::Repaint.
struct CarPaintsSaveDataHolder {
    std::deque<CarPaint> carPaintsSaveData;

    CarPaint& GetCarPaintData(int carDataSpecialId);  // made when there is none
    const CarPaint* Find(int carDataSpecialId) const;

    BOOST_DESCRIBE_CLASS(CarPaintsSaveDataHolder, (), (carPaintsSaveData), (), ())
};

}  // namespace core
