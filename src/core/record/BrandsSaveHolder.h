#pragma once

#include "core/record/BrandSaveData.h"

#include <deque>
#include <string_view>

namespace core {

/// The records of all brands, in spite of the list's name. They stay where they are until another game begins or is
/// loaded.
struct BrandsSaveHolder {
    std::deque<BrandSaveData> unlockedBrands;

    BrandSaveData* HasBrand(std::string_view brandName);  // null when there is none
    /// Gives the one that is there already, if there is one.
    BrandSaveData& AddNewBrand(std::string_view brandName);

    BOOST_DESCRIBE_CLASS(BrandsSaveHolder, (), (unlockedBrands), (), ())
};

}  // namespace core
