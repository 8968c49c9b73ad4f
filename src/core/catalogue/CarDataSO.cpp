#include "core/catalogue/CarDataSO.h"

#include "cars/ToyCars.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(CarDataSO)
REGISTER_ASSET(BaseCarDataSO)

void CarDataSO::WhenLoaded() {
    if (!raceCarPrefab) raceCarPrefab = engine::Template::Find("race/car");
    const cars::ToyCar* toy = cars::ToyCars::Find(Name());
    if (!toy) return;
    specialId = toy->id;
    carPrefabData.modelPrefab = engine::Template::Find("cars/" + Name());
    plasticCarObject = engine::Template::Find("cars/pack_" + Name());
    if (carName.empty()) carName = toy->name;
    if (carType == QualityType::None)
        boost::describe::enum_from_string(cars::ToyCars::AllSeries()[toy->series].id.c_str(), carType);
}

std::string CarDataSO::CarName() const {
    const CarPaint* paint = isPaintable ? CarPaintSaveData() : nullptr;
    return paint && paint->HasName() ? paint->carName : carName;
}

CarPaint* CarDataSO::CarPaintSaveData() const {
    PlayerDatabase* player = PlayerDatabase::Instance();
    return player ? &player->carPaintsSaveData.GetCarPaintData(specialId) : nullptr;
}

CarDataSO* BaseCarDataSO::GetCarData(int specialID) const {
    return FindOrFirst(allCarDataSOList, [&](const CarDataSO& car) { return car.specialId == specialID; });
}

}  // namespace core
