/*
 * Answers lookups of items, categories and properties from the one published database, and works
 * out starting values and texts for items. Initialize flattens all categories into one list of
 * pointers, led by the empty item, and the searches by item name and id run along that list. The
 * static lookups fetch the database through Published, which logs an error when there is none;
 * they then come back empty, null or with NullItem. Searches are linear and stop at the first
 * match, so of two entries with the same name or id the earlier one wins.
 */
#include "survival/items/ItemDatabase.h"

#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "engine/time/Random.h"

#include <algorithm>
#include <cmath>

namespace survival {

using engine::Random;

REGISTER_ASSET(ItemDatabase)

const ItemInfo ItemDatabase::NullItem = [] {
    ItemInfo empty;
    empty.m_Name = "Empty";
    empty.m_Id = -100;
    return empty;
}();

namespace {

const ItemDatabase* Published() {
    const ItemDatabase* database = ItemDatabase::Instance();
    if (!database) engine::LogError("No item database has been initialised");
    return database;
}

}  // namespace

// The definition decides how the range is drawn. With a range of 2 to 5, an Integer property
// yields 2, 3 or 4, while a Float may yield 3.7. Integer bounds are cut to whole numbers first, so
// 2.9 counts as 2. If the property's definition can't be found, the value is drawn as a Float.
float ItemPropertyInfo::GetAsFloat() const {
    if (!m_UseRandomValue) return m_FixedValue;
    const ItemPropertyDefinition* definition = ItemDatabase::GetPropertyById(m_Id);
    if (definition && definition->Type == ItemPropertyType::Integer)
        return static_cast<float>(
            Random::Int(static_cast<int>(m_RandomValueRange.x), static_cast<int>(m_RandomValueRange.y)));
    return Random::Float(m_RandomValueRange.x, m_RandomValueRange.y);
}

// The table and the text make up the key: "General1" and "Axe" become "General1/Axe". An empty
// text is returned as it is, since its key would have nothing after the slash.
engine::Phrase ItemInfo::Localized(const std::string& text) const {
    if (m_LocalizeTableName.empty() || text.empty()) return text;
    return engine::Phrase::Entry(m_LocalizeTableName + "/" + text);
}

void ItemDatabase::Initialize() {
    SingletonScriptableObject::Initialize();
    // Assigning starts the list over, so a second call doesn't double the entries.
    m_Items = {&NullItem};
    for (ItemCategory& category : m_Categories)
        for (ItemInfo& item : category.m_Items) {
            // Pointers to the items inside the category vectors are stored below. Adding or
            // removing categories or items later could leave them dangling, so this has to run
            // again after such a change.
            item.m_Category = category.m_Name;
            // An icon given in the data wins; the pickup's picture only fills a gap.
            if (item.m_Icon.empty() && item.m_Pickup) item.m_Icon = item.m_Pickup->Picture();
            m_Items.push_back(&item);
        }
}

std::span<const ItemCategory> ItemDatabase::GetAllCategories() {
    const ItemDatabase* database = Published();
    return database ? std::span(database->m_Categories) : std::span<const ItemCategory>();
}

const ItemCategory* ItemDatabase::GetCategoryByName(std::string_view name) {
    const auto all = GetAllCategories();
    const auto found = std::ranges::find(all, name, &ItemCategory::m_Name);
    return found == all.end() ? nullptr : &*found;
}

std::span<const ItemInfo* const> ItemDatabase::GetAllItems() {
    const ItemDatabase* database = Published();
    return database ? std::span(database->m_Items) : std::span<const ItemInfo* const>();
}

// Never fails: callers get a reference they can read at once, and have to compare it with NullItem
// if a missing item matters.
const ItemInfo& ItemDatabase::GetItemByName(std::string_view name) {
    for (const ItemInfo* item : GetAllItems())
        if (item->m_Name == name) return *item;
    return NullItem;
}

const ItemInfo& ItemDatabase::GetItemById(int id) {
    for (const ItemInfo* item : GetAllItems())
        if (item->m_Id == id) return *item;
    return NullItem;
}

const ItemInfo* ItemDatabase::GetRandomItemFromCategory(std::string_view categoryName) {
    const ItemCategory* category = GetCategoryByName(categoryName);
    // The emptiness test comes before the draw, as there is nothing to pick from an empty list.
    return category && !category->m_Items.empty() ? &Random::Pick(category->m_Items) : nullptr;
}

const ItemPropertyDefinition* ItemDatabase::GetPropertyById(int id) {
    const ItemDatabase* database = Published();
    if (!database) return nullptr;
    const auto found = std::ranges::find(database->m_ItemProperties, id, &ItemPropertyDefinition::Id);
    return found == database->m_ItemProperties.end() ? nullptr : &*found;
}

const ItemPropertyDefinition* ItemDatabase::GetPropertyByName(std::string_view name) {
    const ItemDatabase* database = Published();
    if (!database) return nullptr;
    const auto found = std::ranges::find(database->m_ItemProperties, name, &ItemPropertyDefinition::Name);
    return found == database->m_ItemProperties.end() ? nullptr : &*found;
}

}  // namespace survival
