#include "collection/BrandRarityProfileSO.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/DataCheck.h"
#include "engine/data/describe.h"
#include "engine/data/values.h"
#include "engine/time/Random.h"

#include <algorithm>

namespace collection {

using core::QualityType;
using core::RarityValue;
using engine::Random;

REGISTER_ASSET(BrandRarityProfileSO)
REGISTER_ASSET(VendingMachineRarityDataSO)

namespace {

const bool profilesChecked = engine::DataCheck::Register("assets", [] {
    for (const QualityType series : engine::AllValues<QualityType>())
        if (series != QualityType::None && !BrandRarityProfileSO::Find(series))
            engine::DataReader("assets/cards/rarities.json")
                .Problem(std::string("nothing for the series ") + boost::describe::enum_to_string(series, ""));
});

}  // namespace

const BrandRarityProfileSO* BrandRarityProfileSO::Find(QualityType series) {
    for (const BrandRarityProfileSO* profile : engine::Assets::All<BrandRarityProfileSO>())
        if (profile->seriesType == series) return profile;
    return nullptr;
}

RarityValue BrandRarityProfileSO::GetRandomRarity() const {
    const core::PlayerDatabase* player = core::PlayerDatabase::Instance();
    if (player && player->showAllRarity) return RarityValue(Random::Int(0, int(RarityValue::SPECIAL) + 1));
    return RarityAt(Random::Float());
}

RarityValue BrandRarityProfileSO::RarityAt(float drawn) const {
    std::vector<RarityProbability> rarestFirst = rarityProbabilities;
    std::stable_sort(rarestFirst.begin(), rarestFirst.end(),
                     [](const auto& a, const auto& b) { return a.probabilityInput < b.probabilityInput; });
    float sum = 0;
    for (const RarityProbability& one : rarestFirst)
        if (drawn <= (sum += one.NormalizedProbability())) return one.rarity;
    return RarityValue::COMMON;
}

std::pair<RarityValue, QualityType> VendingMachineRarityDataSO::GetRandom() const {
    const float drawn = Random::Float(0, 100);
    float sum = 0;
    for (const BrandRarityEntry& entry : rarityEntries) {
        if (drawn > (sum += entry.percentage)) continue;
        if (!entry.brandRarityProfile) break;
        return {entry.brandRarityProfile->GetRandomRarity(), entry.brandRarityProfile->seriesType};
    }
    return {RarityValue::COMMON, QualityType::Basic};
}

Cars CarsOfRarity(const Cars& cars, RarityValue rarity) {
    Cars nearest;
    int distance = 0;  // in steps of two, one more for what is rarer
    for (const auto& car : cars) {
        if (car->productData.isSouvenir && !car->productData.isEventActive) continue;
        const int steps = int(car->productData.rarityValue) - int(rarity);
        const int away = std::abs(steps) * 2 + (steps > 0);
        if (nearest.empty() || away < distance) nearest = {car}, distance = away;
        else if (away == distance) nearest.push_back(car);
    }
    return nearest;
}

}  // namespace collection
