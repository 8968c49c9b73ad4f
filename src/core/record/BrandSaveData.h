#pragma once

#include <boost/describe/class.hpp>

#include <string>

namespace core {

/// Whether the player may order from a brand.
struct BrandSaveData {
    std::string brandName;  // its name in the catalogue
    bool isUnlocked = false;

    BOOST_DESCRIBE_CLASS(BrandSaveData, (), (brandName, isUnlocked), (), ())
};

}  // namespace core
