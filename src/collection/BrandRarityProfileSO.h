#pragma once

#include "core/catalogue/BaseProductsScriptableObjects.h"

namespace collection {

struct RarityProbability {
    core::RarityValue rarity = core::RarityValue::COMMON;
    float probabilityInput = 0;  // per cent

    float NormalizedProbability() const { return probabilityInput / 100; }

    BOOST_DESCRIBE_CLASS(RarityProbability, (), (rarity, probabilityInput), (), ())
};

/// How rare the cars of one series' boxes are. What the percentages leave over is common.
class BrandRarityProfileSO : public engine::Asset {
public:
    std::string brandName;
    core::QualityType seriesType = core::QualityType::None;
    std::vector<RarityProbability> rarityProbabilities;

    /// Null when the series has none.
    static const BrandRarityProfileSO* Find(core::QualityType series);
    core::RarityValue GetRandomRarity() const;
    /// What a number drawn from 0..1 stands for: the smaller, the rarer.
    core::RarityValue RarityAt(float drawn) const;

    BOOST_DESCRIBE_CLASS(BrandRarityProfileSO, (engine::Asset), (brandName, seriesType, rarityProbabilities), (), ())
};

struct BrandRarityEntry {
    engine::Ref<BrandRarityProfileSO> brandRarityProfile;
    float percentage = 0;  // how often it is this one

    BOOST_DESCRIBE_CLASS(BrandRarityEntry, (), (brandRarityProfile, percentage), (), ())
};

/// What automats and markets hand out: any of several series, each with its own rarities.
class VendingMachineRarityDataSO : public engine::Asset {
public:
    std::vector<BrandRarityEntry> rarityEntries;

    /// A common Basic car when the percentages leave something over.
    std::pair<core::RarityValue, core::QualityType> GetRandom() const;

    BOOST_DESCRIBE_CLASS(VendingMachineRarityDataSO, (engine::Asset), (rarityEntries), (), ())
};

using Cars = core::BaseProductsScriptableObjects::Products;

/// Those of this rarity; where there are none those of the nearest one, rather more common than rarer. Souvenirs are
/// among them only while their event is on.
Cars CarsOfRarity(const Cars& cars, core::RarityValue rarity);

}  // namespace collection
