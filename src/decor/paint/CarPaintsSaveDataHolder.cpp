/*
 * Finds or creates the paint record of a car, and turns the base64 text in a loaded record back
 * into images and materials. Only the texts, ids and names are described for the save, so
 * OnGameLoaded has to rebuild Icon and both PaintedMaterial pointers from them.
 */
#include "decor/paint/CarPaintsSaveDataHolder.h"

#include "core/catalogue/ContainerManager.h"
#include "core/saves/Guid.h"
#include "engine/base/base64.h"
#include "engine/base/log.h"
#include "engine/graphics/Image.h"

namespace decor {

using engine::Image;
using engine::Material;

namespace {

std::shared_ptr<Image> FromText(const std::string& base64) {
    return Image::Make(engine::Picture::Decode(engine::FromBase64(base64)), false);
}

}  // namespace

void CarPaintTextureSaveData::GeneratePaintedMaterial(const Material& original) {
    // Works on a copy, so the original keeps its own picture. The member is assigned last: if
    // decoding throws, it stays as it was.
    auto painted = std::make_shared<Material>(original);
    painted->SetImage(FromText(base64));
    painted->SetColor({});
    PaintedMaterial = std::move(painted);
}

void CarPaint::OnGameLoaded() {
    // Each part is restored under its own try, so a damaged icon doesn't keep body or card from
    // being restored. Empty text means there is nothing to restore and isn't logged.
    const auto guarded = [&](const char* part, const std::string& base64, auto restore) {
        if (base64.empty()) return;
        try {
            restore();
        } catch (const std::exception& e) {
            engine::LogError("The painted ", part, " of car ", carDataSpecialId, " can't be restored: ", e.what());
        }
    };
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    const core::CarDataSO* car = catalogue ? catalogue->baseCarDataSO->GetCarData(carDataSpecialId) : nullptr;
    guarded("icon", iconBase64, [&] { Icon = FromText(iconBase64); });
    guarded("body", carPaintSaveData.base64, [&] { carPaintSaveData.GeneratePaintedMaterial(Material()); });
    guarded("card", carCardPaintSaveData.base64, [&] {
        // The card keeps the other properties of the car's own card material; without a catalogue
        // or an entry for this id, a plain material has to do.
        carCardPaintSaveData.GeneratePaintedMaterial(car ? car->GetOriginalToyCarsCardMaterial() : Material());
    });
}

CarPaint& CarPaintsSaveDataHolder::GetCarPaintData(int carDataSpecialId) {
    for (CarPaint& paint : carPaintsSaveData)
        if (paint.carDataSpecialId == carDataSpecialId) return paint;
    // Adding at the end of a deque leaves references to its other elements valid, so callers may
    // hold on to records they got earlier. A vector could move them.
    CarPaint& added = carPaintsSaveData.emplace_back();
    added.carDataSpecialId = carDataSpecialId;
    for (CarPaintTextureSaveData* texture : {&added.carPaintSaveData, &added.carCardPaintSaveData})
        texture->paintID = core::Guid::Random().ToText();
    return added;
}

}  // namespace decor
