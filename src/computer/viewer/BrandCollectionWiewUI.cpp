#include "computer/viewer/BrandCollectionWiewUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "collection/lists/carChoices.h"
#include "core/catalogue/CarDataSO.h"
#include "engine/data/describe.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(BrandCollectionWiewUI)

void BrandCollectionWiewUI::WhenCreated() {
    filterDropDown->SetOptions(collection::CarSeriesNames());
    orderDropDown->SetOptions(collection::CarOrderNames());
    showAllCarDropDown->SetOptions({Phrase::Entry("General5/All Cars"), Phrase::Entry("General5/Only My Cars")});
    for (const auto& choice : {filterDropDown, orderDropDown, showAllCarDropDown})
        choice->onChange.Add(this, [this](int) { onChoice.Raise(); });
}

std::vector<Ref<core::ProductScriptableObjects>> BrandCollectionWiewUI::Cars() const {
    return collection::FindCars(filterDropDown->Value(), orderDropDown->Value(), showAllCarDropDown->Value() == 1);
}

void BrandCollectionWiewUI::ChooseOwnedSeries(int copies) {
    const auto isOwned = [&](int series) {
        return std::ranges::any_of(collection::FindCars(series, 0, true), [&](const auto& car) {
            return collection::CollectionSaveData(*car->productData.carDataSO)->count >= copies;
        });
    };
    const int all = int(filterDropDown->Options().size());
    int series = filterDropDown->Value();
    for (int tried = 0; tried < all && !isOwned(series); ++tried) series = (series + 1) % all;
    if (copies > 1 && !isOwned(series)) return ChooseOwnedSeries();
    filterDropDown->SetQuietly(series);
}

bool BrandCollectionWiewUI::AnyDropDownExpanded() const {
    return orderDropDown->IsOpen() || filterDropDown->IsOpen() || showAllCarDropDown->IsOpen();
}

void BrandCollectionWiewUI::ShowCounts(const std::vector<Ref<core::ProductScriptableObjects>>& cars) {
    const auto isOwned = [](const auto& car) {
        return collection::CollectionSaveData(*car->productData.carDataSO)->count > 0;
    };
    const auto owned = std::count_if(cars.begin(), cars.end(), isOwned);
    const auto everyCar = collection::FindCars(collection::allSeries, 0, false);
    allSeriesTotalCollectionCountText->SetText(
        Text(std::count_if(everyCar.begin(), everyCar.end(), isOwned), " /", everyCar.size()));
    seriesText->SetText(filterDropDown->Options()[std::size_t(filterDropDown->Value())]);
    totalCollectionCountText->SetText(Text(owned, "/", cars.size()));
    totalCollectionBar->SetFill(cars.empty() ? 0 : float(owned) / float(cars.size()));
}

}  // namespace computer
