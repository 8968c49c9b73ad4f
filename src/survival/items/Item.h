#pragma once

#include "survival/items/ItemDatabase.h"

#include <deque>
#include <memory>

namespace engine {
class SaveReader;
class SaveWriter;
}  // namespace engine

namespace survival {

/// One value of one item. A write that doesn't suit its type, or changes nothing, is passed over in silence.
class ItemProperty {
public:
    engine::Event<ItemProperty*> onChanged;

    ItemProperty() = default;
    explicit ItemProperty(const ItemPropertyInfo& info);

    const std::string& PropertyName() const { return m_PropertyName; }
    ItemPropertyReference PropertyId() const { return m_PropertyId; }
    ItemPropertyType PropertyType() const { return m_PropertyType; }

    bool Boolean() const { return m_Value > 0; }
    int Integer() const { return static_cast<int>(m_Value); }
    float Float() const { return m_Value; }
    ItemReference ItemId() const { return static_cast<int>(m_Value); }
    void SetInteger(int value);
    void SetFloat(float value);
    void SetItemId(ItemReference value);

private:
    void Set(bool suits, float value);

    std::string m_PropertyName;
    ItemPropertyReference m_PropertyId = 0;
    ItemPropertyType m_PropertyType = ItemPropertyType::Float;
    float m_Value = 0;

    BOOST_DESCRIBE_CLASS(ItemProperty, (), (), (), (m_PropertyName, m_PropertyId, m_PropertyType, m_Value))
};

using ItemProperties = std::deque<ItemProperty>;  // they stay where they are

/// A stack of one kind of item, with values of its own. It keeps its identity wherever it goes: from slot to slot, into
/// the hands, onto the ground.
class Item : public engine::Referable {
public:
    engine::Event<ItemProperty*> onPropertyChanged;
    engine::Event<> onStackChanged;

    /// At least one, and at most what one slot holds. `customProperties` are copied in place of the usual ones.
    explicit Item(const ItemInfo& itemInfo, int count = 1, const ItemProperties* customProperties = nullptr);
    /// As it was, whatever the database says by now.
    Item(ItemReference id, int count, ItemProperties properties);

    const ItemInfo& Info() const { return ItemDatabase::GetItemById(m_Id); }
    int Id() const { return m_Id; }
    const std::string& Name() const { return Info().m_Name; }
    std::string Icon() const { return Info().m_Icon + AttachedLooks(); }
    std::string AttachedLooks() const;  // for its shape: " sight=2 store=1"
    float TotalWeight() const;          // kilograms, with what is attached to it
    /// "Apple x3", what it is good for, and what it weighs; for dark ground.
    engine::Phrase Describe() const;
    const ItemProperties& Properties() const { return m_Properties; }

    int CurrentStackSize() const { return m_CurrentStackSize; }
    void SetCurrentStackSize(int size);

    /// Everything that is loaded in it or attached to it, which it has no longer.
    std::vector<std::shared_ptr<Item>> TakeOff();

    /// The first such property; null when it has none.
    ItemProperty* GetProperty(ItemPropertyReference id);
    ItemProperty* GetProperty(std::string_view name);

private:
    int m_Id;
    int m_CurrentStackSize;
    ItemProperties m_Properties;
};

// An item, or none, as part of a saved game.
void WriteSaved(engine::SaveWriter& out, const std::shared_ptr<Item>& item);
void ReadSaved(engine::SaveReader& in, std::shared_ptr<Item>& item);

}  // namespace survival
