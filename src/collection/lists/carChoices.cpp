#include "collection/lists/carChoices.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/values.h"
#include "engine/text/Letters.h"

#include <boost/describe/enum_to_string.hpp>

namespace collection {

using namespace engine;
using core::ProductData;
using core::QualityType;

namespace {

const int souvenirs = int(AllValues<QualityType>().size()) - 1;  // behind all series

int CountOf(const ProductData& car) { return CollectionSaveData(*car.carDataSO)->count; }

/// What comes first in each order: the highest number. Some leave cars for the end that the player doesn't own.
struct {
    const char* name;  // in SortTable
    bool ownedFirst;
    double (*value)(const ProductData& car);  // none: by name
} constexpr orders[] = {
    {"OrderByPrice", true, [](const ProductData& car) -> double { return car.productSaveData()->currentMarketPrice; }},
    {"OrderByName", false, nullptr},
    {"OrderByCount", false, [](const ProductData& car) -> double { return CountOf(car); }},
    {"OrderByQuality", false,
     [](const ProductData& car) -> double { return CountOf(car) - 1e6 * int(car.carDataSO->carType); }},
    {"OrderBySkill", true, [](const ProductData& car) -> double { return car.carDataSO->skillCapacity; }},
    {"OrderBySpeed", true, [](const ProductData& car) -> double { return car.carDataSO->originalSpeed; }},
    {"OrderByDurability", true, [](const ProductData& car) -> double { return car.carDataSO->durabilityValue; }},
    {"OrderByHandling", true, [](const ProductData& car) -> double { return car.carDataSO->handlingValue; }}};

bool Fits(const ProductData& car, int series) {
    if (series == allSeries) return true;
    if (series == souvenirs) return car.showInSouvenirList;
    return !car.showInSouvenirList && int(car.carDataSO->carType) == series + 1;
}

}  // namespace

std::vector<Phrase> CarSeriesNames() {
    std::vector<Phrase> names;
    for (int series = 0; series < souvenirs; ++series)
        names.push_back(
            Phrase::Entry(Text("CarTypeTable/", boost::describe::enum_to_string(QualityType(series + 1), ""))));
    names.push_back({"{souvenirs} <sprite=star>", {{"souvenirs", Phrase::Entry("SortTable/Souvenir")}}});
    return names;
}

std::vector<Phrase> CarOrderNames() {
    std::vector<Phrase> names;
    for (const auto& order : orders) names.push_back(Phrase::Entry(Text("SortTable/", order.name)));
    return names;
}

std::vector<Ref<core::ProductScriptableObjects>> FindCars(int series, int order, bool onlyOwned) {
    auto cars = core::ContainerManager::Instance()->baseProductsScriptableObjects->GetAllCarList();
    std::erase_if(cars, [&](const auto& car) {
        return !Fits(car->productData, series) || (onlyOwned && CountOf(car->productData) <= 0);
    });
    const auto& how = orders[order];
    const auto isBefore = [&](const auto& left, const auto& right) {
        const ProductData &a = left->productData, &b = right->productData;
        if (!how.value) return IsBefore(a.carDataSO->CarName(), b.carDataSO->CarName());
        const bool aLater = how.ownedFirst && CountOf(a) <= 0, bLater = how.ownedFirst && CountOf(b) <= 0;
        return aLater != bLater ? bLater : how.value(a) > how.value(b);
    };
    std::stable_sort(cars.begin(), cars.end(), isBefore);
    return cars;
}

}  // namespace collection
