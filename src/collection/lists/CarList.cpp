#include "collection/lists/CarList.h"

#include "collection/lists/carChoices.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace collection {

using namespace engine;

REGISTER_COMPONENT(CarList)

void CarList::SetUp() {
    orderDropDown->SetOptions(CarOrderNames());
    orderDropDown->onChange.Add(this, &CarList::Refresh);
    std::vector<Phrase> series = CarSeriesNames();
    series.insert(series.begin(), Phrase::Entry("LinnetGeneralTable/All"));
    filterDropDown->SetOptions(series);
    filterDropDown->onChange.Add(this, &CarList::Refresh);
}

void CarList::Refresh() {
    if (orderDropDown->Options().empty()) SetUp();
    StopAllRoutines();
    StartRoutine(Show(FindCars(filterDropDown->Value() - 1, orderDropDown->Value(), true)));
}

/// Rows that the list hasn't had yet come a few a frame: those of a large collection would hold up one together.
Routine CarList::Show(std::vector<Ref<core::ProductScriptableObjects>> cars) {
    constexpr std::size_t few = 12;  // no fewer than one sees without scrolling
    nothing->SetActive(cars.empty());
    for (std::size_t i = cars.size(); i < templates.size(); ++i) templates[i]->Object().SetActive(false);
    for (std::size_t i = 0; i < cars.size(); ++i) {
        if (i == templates.size()) {
            if (i > 0 && i % few == 0) co_await NextFrame{};
            auto& row = Instantiate(*templatePrefab, &*content).Need<CollectionTemplateUI>();
            row.selectButton->onClick.Add(this, [this, &row] { onClicked.Raise(row); });
            templates.emplace_back(&row);
        }
        templates[i]->Setup(*cars[i]);
        templates[i]->ActiveDisablePickedGameobject(std::ranges::count(picked, cars[i]));
    }
}

core::ProductScriptableObjects* CarList::First() const {
    const bool isAny = !templates.empty() && templates.front()->Object().IsActive();
    return isAny ? templates.front()->ProductScriptableObjects.Get() : nullptr;
}

void CarList::Pick(core::ProductScriptableObjects* car) {
    PickAll(car ? std::vector{Ref(car)} : std::vector<Ref<core::ProductScriptableObjects>>());
}

void CarList::PickAll(std::vector<Ref<core::ProductScriptableObjects>> cars) {
    picked = std::move(cars);
    for (const auto& row : templates)
        row->ActiveDisablePickedGameobject(std::ranges::count(picked, row->ProductScriptableObjects));
}

}  // namespace collection
