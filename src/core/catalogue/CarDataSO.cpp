#include "core/catalogue/CarDataSO.h"

#include "collection/PlayerCollectionsManager.h"
#include "collection/ToyCars.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"

namespace core {

REGISTER_ASSET(CarDataSO)
REGISTER_ASSET(BaseCarDataSO)

void CarDataSO::WhenLoaded() {
    if (!raceCarPrefab) raceCarPrefab = engine::Template::Find("race/car");
    const collection::ToyCar* toy = collection::ToyCars::Find(specialId);
    if (!toy) return;
    if (carName.empty()) carName = toy->name;
    if (carIcon.empty()) carIcon = engine::Text("packs:icon/", specialId);
    if (carType == QualityType::None)
        engine::detail::EnumFromName(collection::ToyCars::AllSeries()[toy->series].id, carType);
}

std::string CarDataSO::CarName() const {
    const decor::CarPaint* paint = isPaintable ? CarPaintSaveData() : nullptr;
    return paint && paint->HasName() ? paint->carName : carName;
}

engine::Material& CarDataSO::ToyCarsCardMaterial() const {
    if (const decor::CarPaint* paint = isPaintable ? CarPaintSaveData() : nullptr) {
        const decor::CarPaintTextureSaveData& card = paint->carCardPaintSaveData;
        if (card.HasPaint() && card.PaintedMaterial) return *card.PaintedMaterial;
    }
    return GetOriginalToyCarsCardMaterial();
}

engine::Material& CarDataSO::GetOriginalToyCarsCardMaterial() const {
    return engine::Material::Get(engine::Text("packs:card/", specialId));
}

bool CarDataSO::IsPainted() const {
    const decor::CarPaint* paint = isPaintable ? CarPaintSaveData() : nullptr;
    return paint && paint->carPaintSaveData.PaintedMaterial;
}

void CarDataSO::PaintBody(engine::Model& body) const {
    if (IsPainted()) body.SetMaterial(0, CarPaintSaveData()->carPaintSaveData.PaintedMaterial.get());
}

void CarDataSO::PaintCard(engine::Model& pack) const {
    if (const int card = pack.FindSlot("packs:card/"); card >= 0) pack.SetMaterial(card, &ToyCarsCardMaterial());
}

collection::CollectionSaveDataBase* CarDataSO::CollectionSaveData() const {
    auto* collections = collection::PlayerCollectionsManager::Instance();
    return collections ? collections->carsCollectionsSaveData.GetCollectionSaveData(specialId) : nullptr;
}

decor::CarPaint* CarDataSO::CarPaintSaveData() const {
    PlayerDatabase* player = PlayerDatabase::Instance();
    return player ? &player->carPaintsSaveData.GetCarPaintData(specialId) : nullptr;
}

CarDataSO* BaseCarDataSO::GetCarData(int specialID) const {
    return FindOrFirst(allCarDataSOList, [&](const CarDataSO& car) { return car.specialId == specialID; });
}

}  // namespace core
