/*
 * Turns painted pictures into base64 text of a PNG and back, and keeps them per car. Saving holds
 * on to the picture itself as well as its text, so reading it back in the same session skips
 * decoding.
 */
#include "core/record/CarPaintsSaveDataHolder.h"

#include "core/saves/Guid.h"
#include "engine/base/base64.h"
#include "engine/base/log.h"
#include "engine/storage/Background.h"

namespace core {

using engine::Picture;
using engine::SharedText;

SharedText ToSavedPicture(std::shared_ptr<const Picture> picture) {
    const SharedText text =
        SharedText::Later([picture = std::move(picture)] { return engine::ToBase64(picture->EncodePng()); });
    // Asks for the text ahead of time, so that the encoding needn't wait until somebody reads it.
    engine::Background::RunWhenIdle([text] { text.Get(); });
    return text;
}

std::shared_ptr<const Picture> FromSavedPicture(const SharedText& base64, const std::string& what) {
    if (base64.Empty()) return nullptr;
    try {
        return std::make_shared<const Picture>(Picture::Decode(engine::FromBase64(base64.Get())));
    } catch (const std::exception& e) {
        engine::LogError(what, " can't be restored: ", e.what());
        return nullptr;
    }
}

void CarPaintTextureSaveData::Save(std::shared_ptr<const Picture> painted) {
    latest = std::move(painted);
    base64 = ToSavedPicture(latest);
}

void CarPaintTextureSaveData::RemovePaint() {
    // Both have to go: PaintedTexture prefers the picture in memory and would still return the
    // removed paint.
    latest.reset();
    base64 = {};
}

std::shared_ptr<const Picture> CarPaintTextureSaveData::PaintedTexture() const {
    return latest ? latest : FromSavedPicture(base64, "The painting " + paintID);
}

CarPaint& CarPaintsSaveDataHolder::GetCarPaintData(int carDataSpecialId) {
    for (CarPaint& paint : carPaintsSaveData)
        if (paint.carDataSpecialId == carDataSpecialId) return paint;
    // Appending to a deque keeps references handed out earlier valid. Body and card each get their
    // own random ID, once, when the record is made.
    CarPaint& added = carPaintsSaveData.emplace_back();
    added.carDataSpecialId = carDataSpecialId;
    for (CarPaintTextureSaveData* texture : {&added.carPaintSaveData, &added.carCardPaintSaveData})
        texture->paintID = Guid::Random().ToText();
    return added;
}

const CarPaint* CarPaintsSaveDataHolder::Find(int carDataSpecialId) const {
    for (const CarPaint& paint : carPaintsSaveData)
        if (paint.carDataSpecialId == carDataSpecialId) return &paint;
    return nullptr;
}

}  // namespace core
