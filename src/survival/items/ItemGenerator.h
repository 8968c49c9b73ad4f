#pragma once

#include "survival/items/Item.h"

namespace survival {

enum class ItemGenerationMethod { Specific, Random, RandomFromCategory };
BOOST_DESCRIBE_ENUM(ItemGenerationMethod, Specific, Random, RandomFromCategory)

/// A rule by which things come into the world: what a crate begins with, what a machine throws out.
struct ItemGenerator {
    ItemGenerationMethod Method = ItemGenerationMethod::Specific;
    ItemReference SpecificItem = 0;
    int MinCount = 1, MaxCount = 1;
    ItemCategoryReference Category;

    /// Null when there is nothing to choose from.
    const ItemInfo* GetItemInfo() const;
    /// The same; also null when the count comes out as 0.
    std::shared_ptr<Item> GenerateItem() const;
};
BOOST_DESCRIBE_STRUCT(ItemGenerator, (), (Method, SpecificItem, MinCount, MaxCount, Category))

}  // namespace survival
