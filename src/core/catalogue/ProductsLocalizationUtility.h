#pragma once

#include <string>
#include <vector>

namespace core {

/// What the filters of the shop's lists offer, in the player's language. The first entry is "All"; the others stand at
/// the places of the enumerations' values.
struct ProductsLocalizationUtility {
    static std::vector<std::string> GetProductsCategoryTypeDropdownValues();
    static std::vector<std::string> GetPersonTypeDropdownValues();
};

}  // namespace core
