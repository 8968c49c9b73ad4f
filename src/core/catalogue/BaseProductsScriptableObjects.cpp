/*
 * Answers questions about the catalogue in two ways. Look-ups by id search the whole list each
 * time and fall back on the first product, with an error in the log where they return ProductData.
 * Lists by kind are filtered at the first request and then kept until StartUp drops them, so a
 * product added in between does not show up in a list already made.
 */
#include "core/catalogue/BaseProductsScriptableObjects.h"

#include "core/catalogue/BaseSkillDataSO.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/TrackDataSO.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"

#include <algorithm>

namespace core {

using engine::Random;

REGISTER_ASSET(ProductScriptableObjects)
REGISTER_ASSET(BaseProductsScriptableObjects)

ProductScriptableObjects* BaseProductsScriptableObjects::GetProductScriptableObjectBySpecialId(int specialId) const {
    return FindOrFirst(allProductsDataList, [&](const auto& p) { return p.productData.specialId == specialId; });
}

ProductData* BaseProductsScriptableObjects::GetProductDataBySpecialId(int specialId) const {
    ProductScriptableObjects* product = GetProductScriptableObjectBySpecialId(specialId);
    if (!product) return nullptr;
    // FindOrFirst does not tell a hit from its fallback, so the id is compared once more.
    if (product->productData.specialId != specialId)
        engine::LogError("There is no product ", specialId, "; the first one takes its place");
    return &product->productData;
}

ProductData* BaseProductsScriptableObjects::GetCarProductByCarDataSpecialID(int cardataSOspecialId) const {
    // Used twice: to search, and then to learn whether the result is only the fallback. Products
    // without a car never match.
    const auto sells = [&](const ProductScriptableObjects& p) {
        return p.productData.carDataSO && p.productData.carDataSO->specialId == cardataSOspecialId;
    };
    ProductScriptableObjects* product = FindOrFirst(allProductsDataList, sells);
    if (!product) return nullptr;
    if (!sells(*product))
        engine::LogError("No product sells the car ", cardataSOspecialId, "; the first one takes its place");
    return &product->productData;
}

ProductScriptableObjects* BaseProductsScriptableObjects::GetProductsDataRandom() const {
    return allProductsDataList.empty() ? nullptr : Random::Pick(allProductsDataList).Get();
}

// Copies references, not products, so a change to a product is seen through every list that holds
// it.
template <class Fits>
BaseProductsScriptableObjects::Products BaseProductsScriptableObjects::Select(Fits fits) const {
    Products selected;
    for (const auto& product : allProductsDataList)
        if (fits(product->productData)) selected.push_back(product);
    return selected;
}

const BaseProductsScriptableObjects::Products& BaseProductsScriptableObjects::GetCarList(QualityType qualityType) {
    // Inserts an empty list only if the quality is new. A quality without cars keeps its empty
    // list and is not searched again. Adding further qualities leaves references to earlier lists
    // valid, as std::map does not move its elements.
    const auto [list, isNew] = carsListDictionary.try_emplace(qualityType);
    if (isNew)
        list->second = Select([&](const ProductData& p) {
            return p.productType == ProductType::Car && p.carDataSO->carType == qualityType;
        });
    return list->second;
}

const BaseProductsScriptableObjects::Products& BaseProductsScriptableObjects::GetAllCarList() {
    // The optional tells a list not yet made from one that came out empty.
    if (!AllCarList) AllCarList = Select([](const ProductData& p) { return p.productType == ProductType::Car; });
    return *AllCarList;
}

const BaseProductsScriptableObjects::Products& BaseProductsScriptableObjects::GetCombinedBoxesProductList() {
    if (!AllCombinedProductsList) {
        AllCombinedProductsList =
            Select([](const ProductData& p) { return p.productType == ProductType::CombinedBoxes; });
        // Stable, so products of equal rarity stay in the catalogue's order.
        std::stable_sort(
            AllCombinedProductsList->begin(), AllCombinedProductsList->end(),
            [](const auto& a, const auto& b) { return a->productData.rarityValue < b->productData.rarityValue; });
    }
    return *AllCombinedProductsList;
}

const BaseProductsScriptableObjects::Products& BaseProductsScriptableObjects::GetPaintableCarsList() {
    // Goes by the car alone, not by productType, unlike the car lists above.
    if (!paintableCarsList)
        paintableCarsList = Select([](const ProductData& p) { return p.carDataSO && p.carDataSO->isPaintable; });
    return *paintableCarsList;
}

RarityValue BaseProductsScriptableObjects::SetRarityValue(double value) {
    // With showAllRarity the drawn value is ignored and chance alone decides.
    if (const PlayerDatabase* player = PlayerDatabase::Instance(); player && player->showAllRarity)
        return static_cast<RarityValue>(Random::Int(0, 7));
    // The tests run from high to low, so each needs only its lower bound: 50 is COMMON, 15
    // UNCOMMON, 9 RARE, 0.3 still LEGENDARY and 0.01 SPECIAL. Negative values count as COMMON.
    if (value < 0 || value >= 20.01) return RarityValue::COMMON;
    if (value >= 9.01) return RarityValue::UNCOMMON;
    if (value >= 5) return RarityValue::RARE;
    if (value >= 1) return RarityValue::EPIC;
    if (value >= 0.3) return RarityValue::LEGENDARY;
    if (value >= 0.05) return RarityValue::MYTHICAL;
    return RarityValue::SPECIAL;
}

// Ends the life of every list handed out by reference before; callers must ask for them again.
void BaseProductsScriptableObjects::StartUp() {
    carsListDictionary.clear();
    AllCarList.reset();
    AllCombinedProductsList.reset();
    paintableCarsList.reset();
    for (const auto& product : allProductsDataList) product->StartUp();
}

}  // namespace core
