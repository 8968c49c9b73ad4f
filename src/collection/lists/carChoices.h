#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/ui/Phrase.h"

namespace collection {

// By what players choose wherever they look through their cars. Choices are places in these lists.
std::vector<engine::Phrase> CarSeriesNames();  // from Basic on; the last one are souvenirs
std::vector<engine::Phrase> CarOrderNames();

constexpr int allSeries = -1;
/// Of the catalogue, as they were chosen. Souvenirs are in no series.
std::vector<engine::Ref<core::ProductScriptableObjects>> FindCars(int series, int order, bool onlyOwned);

}  // namespace collection
