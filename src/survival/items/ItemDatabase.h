#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "engine/ui/Phrase.h"

#include <span>
#include <string>
#include <vector>

namespace survival {

// How data, saves and other code name what the database holds.
using ItemReference = int;                  // an item's id; ItemDatabase::GetItemById
using ItemPropertyReference = int;          // a property's id; ItemDatabase::GetPropertyById
using ItemCategoryReference = std::string;  // ItemDatabase::GetCategoryByName
using ItemTagReference = std::string;       // empty: no tag

enum class ItemPropertyType { Boolean, Integer, Float, Item, Attachment };  // the last two hold an item's id
BOOST_DESCRIBE_ENUM(ItemPropertyType, Boolean, Integer, Float, Item, Attachment)

/// A value that items may have, such as how worn they are.
struct ItemPropertyDefinition {
    int Id = 0;
    std::string Name;
    ItemPropertyType Type = ItemPropertyType::Float;
};
BOOST_DESCRIBE_STRUCT(ItemPropertyDefinition, (), (Id, Name, Type))

/// The value with which new items of one kind begin.
struct ItemPropertyInfo {
    ItemPropertyReference m_Id = 0;
    float m_FixedValue = 0;
    bool m_UseRandomValue = false;  // for Integer and Float
    engine::Vec2 m_RandomValueRange{0};

    /// Drawn anew each time: from the whole range for a Float, without its upper end for an Integer.
    float GetAsFloat() const;
};
BOOST_DESCRIBE_STRUCT(ItemPropertyInfo, (), (m_Id, m_FixedValue, m_UseRandomValue, m_RandomValueRange))

struct CraftRequirement {
    ItemReference Item = 0;
    int Amount = 1;
};
BOOST_DESCRIBE_STRUCT(CraftRequirement, (), (Item, Amount))

struct CraftingSettings {
    bool m_HasBlueprint = false, m_IsCraftable = false;
    float m_CraftDuration = 0;  // seconds
    int m_CraftLevel = 0;       // the tab that lists it
    std::vector<CraftRequirement> m_Blueprint;
    bool m_AllowDismantle = false;
    float m_DismantleEfficiency = 0;  // 0..1: how much of each requirement comes back

    bool IsCraftable() const { return m_HasBlueprint && m_IsCraftable; }
    bool AllowDismantle() const { return m_HasBlueprint && m_AllowDismantle; }
};
BOOST_DESCRIBE_STRUCT(CraftingSettings, (),
                      (m_HasBlueprint, m_IsCraftable, m_CraftDuration, m_CraftLevel, m_Blueprint, m_AllowDismantle,
                       m_DismantleEfficiency))

/// One kind of item.
struct ItemInfo {
    bool petCanEat = false;
    int automatID = 0;  // which child of its pickup is shown
    bool cannotBeThrownGround = false;
    int itemSellPrice = 0;                         // dollars for one at the sell station
    std::string m_LocalizeTableName = "General1";  // empty: the two texts below are shown as they are
    std::string m_Name;                            // also the key of its text; items of the same name share stacks
    int m_Id = 0;
    std::string m_Category;  // filled in by the database
    std::string m_Icon, m_Description;
    ItemReference loadedItem = 0;            // what its property "Loaded" counts
    std::string attachedLook;                // what the shape of something else is told when this is on it: "sight=2"
    engine::Ref<engine::Template> m_Pickup;  // what lies on the ground when one is dropped
    bool liesLoose = false;                  // also a handful of them; other things lie in a sack then
    int m_StackSize = 1;                     // the most that one slot holds
    float m_Weight = 1;                      // kilograms
    ItemTagReference m_Tag;
    std::vector<ItemPropertyInfo> m_Properties;
    CraftingSettings m_Crafting;

    engine::Phrase Title() const { return Localized(m_Name); }
    engine::Phrase Description() const { return Localized(m_Description); }

private:
    engine::Phrase Localized(const std::string& text) const;
};
BOOST_DESCRIBE_STRUCT(ItemInfo, (),
                      (petCanEat, automatID, cannotBeThrownGround, itemSellPrice, m_LocalizeTableName, m_Name, m_Id,
                       m_Icon, m_Description, loadedItem, attachedLook, m_Pickup, liesLoose, m_StackSize, m_Weight,
                       m_Tag, m_Properties, m_Crafting))

struct ItemCategory {
    std::string m_Name;
    std::vector<ItemInfo> m_Items;
};
BOOST_DESCRIBE_STRUCT(ItemCategory, (), (m_Name, m_Items))

/// Everything that a character can carry in pockets. Published by the main menu, as all single assets are.
class ItemDatabase : public core::SingletonScriptableObject<ItemDatabase> {
public:
    /// What unknown names and ids lead to: "Empty", with the id -100.
    static const ItemInfo NullItem;

    void Initialize() override;

    // Without a database, which is an error in the log, the lookups below find nothing.

    static std::span<const ItemCategory> GetAllCategories();
    static const ItemCategory* GetCategoryByName(std::string_view name);
    /// The empty one first, then as written.
    static std::span<const ItemInfo* const> GetAllItems();
    static const ItemInfo& GetItemByName(std::string_view name);
    static const ItemInfo& GetItemById(int id);
    /// Null when there is no such category, or nothing in it.
    static const ItemInfo* GetRandomItemFromCategory(std::string_view categoryName);
    static const ItemPropertyDefinition* GetPropertyById(int id);
    static const ItemPropertyDefinition* GetPropertyByName(std::string_view name);

private:
    std::vector<ItemCategory> m_Categories;
    std::vector<ItemPropertyDefinition> m_ItemProperties;
    std::vector<std::string> m_ItemTags;
    std::vector<const ItemInfo*> m_Items;  // of all categories; the empty one first

    BOOST_DESCRIBE_CLASS(ItemDatabase, (core::SingletonScriptableObjectBase), (), (),
                         (m_Categories, m_ItemProperties, m_ItemTags))
};

}  // namespace survival
