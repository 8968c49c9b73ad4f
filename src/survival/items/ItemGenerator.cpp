/*
 * Turns a generation rule into an item: GetItemInfo chooses the kind by the rule's method, and
 * GenerateItem adds a random count and builds the stack.
 */
#include "survival/items/ItemGenerator.h"

#include "engine/time/Random.h"

namespace survival {

using engine::Random;

const ItemInfo* ItemGenerator::GetItemInfo() const {
    switch (Method) {
        case ItemGenerationMethod::Specific: {
            const ItemInfo& item = ItemDatabase::GetItemById(SpecificItem);
            // Turns the database's placeholder into null, so that no "Empty" item is ever made.
            return &item == &ItemDatabase::NullItem ? nullptr : &item;
        }
        // Draws a category first, then an item in it. If the category drawn is empty the result is
        // null, even when others hold items.
        case ItemGenerationMethod::Random: {
            const auto categories = ItemDatabase::GetAllCategories();
            return categories.empty() ? nullptr
                                      : ItemDatabase::GetRandomItemFromCategory(Random::Pick(categories).m_Name);
        }
        case ItemGenerationMethod::RandomFromCategory:
            return ItemDatabase::GetRandomItemFromCategory(Category);
    }
    return nullptr;
}

std::shared_ptr<Item> ItemGenerator::GenerateItem() const {
    const ItemInfo* itemInfo = GetItemInfo();
    // The upper end is excluded from the draw, hence the 1 added: counts of 1 to 3 are drawn from
    // 1 up to but not including 4.
    const int count = itemInfo ? Random::Int(MinCount, MaxCount + 1) : 0;
    return count > 0 ? std::make_shared<Item>(*itemInfo, count) : nullptr;
}

}  // namespace survival
