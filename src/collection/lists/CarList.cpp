#include "collection/lists/CarList.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"

#include <boost/describe/enum_to_string.hpp>

namespace collection {

using namespace engine;
using core::QualityType;

REGISTER_COMPONENT(CarList)

namespace {

using Row = CollectionTemplateUI;
const core::CarDataSO& CarOf(const Row& row) { return *row.ProductScriptableObjects->productData.carDataSO; }

/// Each choice with what comes first in it.
struct {
    const char* name;  // in SortTable
    bool (*isBefore)(const Row& a, const Row& b);
} constexpr orders[] = {
    {"OrderByPrice", [](const Row& a, const Row& b) { return a.Price() > b.Price(); }},
    {"OrderByName", [](const Row& a, const Row& b) { return CarOf(a).CarName() < CarOf(b).CarName(); }},
    {"OrderByCount", [](const Row& a, const Row& b) { return a.Record().count > b.Record().count; }},
    {"OrderByQuality", [](const Row& a, const Row& b) { return CarOf(a).carType < CarOf(b).carType; }},
    {"OrderBySkill", [](const Row& a, const Row& b) { return CarOf(a).skillCapacity > CarOf(b).skillCapacity; }},
    {"OrderBySpeed", [](const Row& a, const Row& b) { return CarOf(a).originalSpeed > CarOf(b).originalSpeed; }},
    {"OrderByDurability",
     [](const Row& a, const Row& b) { return CarOf(a).durabilityValue > CarOf(b).durabilityValue; }},
    {"OrderByHandling", [](const Row& a, const Row& b) { return CarOf(a).handlingValue > CarOf(b).handlingValue; }}};

constexpr int all = 0, souvenirs = int(QualityType::VendingMachine) + 1;  // the series lie between them

bool Fits(const core::ProductData& car, int filter) {
    if (filter == all) return true;
    if (filter == souvenirs) return car.showInSouvenirList;
    return !car.showInSouvenirList && int(car.carDataSO->carType) == filter;
}

}  // namespace

void CarList::SetUp() {
    std::vector<Phrase> names;
    for (const auto& order : orders) names.push_back(Phrase::Entry(Text("SortTable/", order.name)));
    orderDropDown->SetOptions(names);
    orderDropDown->onChange.Add(this, &CarList::Order);

    names = {Phrase::Entry("LinnetGeneralTable/All")};
    for (int series = all + 1; series < souvenirs; ++series)
        names.push_back(Phrase::Entry(Text("CarTypeTable/", boost::describe::enum_to_string(QualityType(series), ""))));
    names.push_back({"{souvenirs} <sprite=star>", {{"souvenirs", Phrase::Entry("SortTable/Souvenir")}}});
    filterDropDown->SetOptions(names);
    filterDropDown->onChange.Add(this, &CarList::Refresh);
}

void CarList::Refresh() {
    if (orderDropDown->Options().empty()) SetUp();
    std::size_t count = 0;
    for (const auto& car : core::ContainerManager::Instance()->baseProductsScriptableObjects->GetAllCarList()) {
        const CollectionSaveDataBase* record = car->productData.carDataSO->CollectionSaveData();
        if (record->count <= 0 || !Fits(car->productData, filterDropDown->Value())) continue;
        if (count == templates.size()) {
            auto& row = Instantiate(*templatePrefab, &*content).Need<CollectionTemplateUI>();
            row.selectButton->onClick.Add(this, [this, &row] { onClicked.Raise(row); });
            templates.emplace_back(&row);
        }
        templates[count++]->Setup(*car);
    }
    for (std::size_t i = count; i < templates.size(); ++i) templates[i]->Object().SetActive(false);
    nothing->SetActive(count == 0);
    Order();
    Pick(picked);
}

void CarList::Pick(core::ProductScriptableObjects* car) {
    picked = car;
    for (const auto& row : templates) row->ActiveDisablePickedGameobject(car && row->ProductScriptableObjects == car);
}

void CarList::Order() {
    const auto isShown = [](const auto& row) { return row->Object().IsActive(); };
    const auto end = std::stable_partition(templates.begin(), templates.end(), isShown);
    const auto isBefore = orders[orderDropDown->Value()].isBefore;
    std::stable_sort(templates.begin(), end, [&](const auto& a, const auto& b) { return isBefore(*a, *b); });
    for (std::size_t i = 0; i < templates.size(); ++i) templates[i]->GetTransform().SetSiblingIndex(int(i));
}

}  // namespace collection
