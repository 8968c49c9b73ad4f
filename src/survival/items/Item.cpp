/*
 * Gives a stack of items its own list of typed values and passes their changes upward: a property
 * raises its event, the item that owns it raises its own, and a slot that holds the item hears it
 * there. What items of one kind share isn't kept in them but looked up in ItemDatabase by id on
 * each call. Saving writes id, count and properties; loading puts them back and then adds the
 * properties that the saved item lacks.
 */
#include "survival/items/Item.h"

#include "engine/storage/SaveList.h"
#include "engine/text/Format.h"

#include <algorithm>

namespace survival {
namespace {

/// What is saved of an item.
struct SavedItem {
    int id = 0;
    int count = 1;
    ItemProperties properties;
};
BOOST_DESCRIBE_STRUCT(SavedItem, (), (id, count, properties))

}  // namespace

// Without a definition the property keeps an empty name and the type Float, so only SetFloat can
// change it.
ItemProperty::ItemProperty(const ItemPropertyInfo& info) : m_PropertyId(info.m_Id), m_Value(info.GetAsFloat()) {
    if (const ItemPropertyDefinition* definition = ItemDatabase::GetPropertyById(info.m_Id)) {
        m_PropertyName = definition->Name;
        m_PropertyType = definition->Type;
    }
}

void ItemProperty::SetInteger(int value) {
    Set(m_PropertyType == ItemPropertyType::Integer, static_cast<float>(value));
}

void ItemProperty::SetFloat(float value) { Set(m_PropertyType == ItemPropertyType::Float, value); }

// Ids are kept in a float, which holds whole numbers exactly up to 16,777,216. Within this range
// ItemId gives back the very id that was set.
void ItemProperty::SetItemId(ItemReference value) {
    Set(m_PropertyType == ItemPropertyType::Item || m_PropertyType == ItemPropertyType::Attachment,
        static_cast<float>(std::clamp(value, -9'999'999, 9'999'999)));
}

void ItemProperty::Set(bool suits, float value) {
    if (!suits || value == m_Value) return;
    // Stored before the event goes out, so that listeners already read the new value.
    m_Value = value;
    onChanged.Raise(this);
}

namespace {

ItemProperties NewProperties(const ItemInfo& itemInfo) {
    ItemProperties all;
    for (const ItemPropertyInfo& property : itemInfo.m_Properties) all.emplace_back(property);
    return all;
}

}  // namespace

// With a stack size of 5, a count of 8 becomes 5 and a count of 0 becomes 1. The inner max keeps
// the range valid when the data gives a stack size of 0.
Item::Item(const ItemInfo& itemInfo, int count, const ItemProperties* customProperties)
    : Item(itemInfo.m_Id, std::clamp(count, 1, std::max(1, itemInfo.m_StackSize)),
           customProperties ? *customProperties : NewProperties(itemInfo)) {}

Item::Item(ItemReference id, int count, ItemProperties properties)
    : m_Id(id), m_CurrentStackSize(count), m_Properties(std::move(properties)) {
    // The handlers hold `this`, and they are only added here: a property that joined the list
    // later would change unheard.
    for (ItemProperty& property : m_Properties)
        property.onChanged.Add(this, [this](ItemProperty* changed) { onPropertyChanged.Raise(changed); });
}

std::string Item::AttachedLooks() const {
    std::string looks;
    for (const ItemProperty& property : m_Properties)
        if (property.PropertyType() == ItemPropertyType::Attachment)
            if (const std::string& look = ItemDatabase::GetItemById(property.ItemId()).attachedLook; !look.empty())
                looks += " " + look;
    return looks;
}

// Attachments count once for each item of the stack: 3 kg with a part of 0.5 kg makes 3.5, and two
// of them 7.
float Item::TotalWeight() const {
    float weight = Info().m_Weight;
    for (const ItemProperty& property : m_Properties)
        if (property.PropertyType() == ItemPropertyType::Attachment && property.ItemId() != ItemDatabase::NullItem.m_Id)
            weight += ItemDatabase::GetItemById(property.ItemId()).m_Weight;
    return weight * static_cast<float>(m_CurrentStackSize);
}

engine::Phrase Item::Describe() const {
    const ItemInfo& info = Info();
    std::string text = "{name}";
    if (m_CurrentStackSize > 1) text += " x" + std::to_string(m_CurrentStackSize);
    if (!info.m_Description.empty()) text += "\n<size=18><color=creamSoft>{about}</color></size>";
    const std::string weight = engine::FormatNumber(TotalWeight(), "0.##");
    return {text + "\n<size=18>{weight}</size>",
            {{"name", info.Title()},
             {"about", info.Description()},
             {"weight", engine::Phrase::Entry("General1/Weight", {{"weight", weight}})}}};
}

// Each part becomes a new item with the usual properties of its kind, and the value that named it
// is cleared, so that it can't be taken off twice.
std::vector<std::shared_ptr<Item>> Item::TakeOff() {
    std::vector<std::shared_ptr<Item>> parts;
    const auto add = [&](ItemReference id, int count) {
        const ItemInfo& info = ItemDatabase::GetItemById(id);
        // GetItemById hands out NullItem itself for an empty place, so comparing addresses is
        // enough.
        if (&info != &ItemDatabase::NullItem && count > 0) parts.push_back(std::make_shared<Item>(info, count));
    };
    if (ItemProperty* loaded = GetProperty("Loaded")) {
        add(Info().loadedItem, loaded->Integer());
        loaded->SetInteger(0);
    }
    for (ItemProperty& property : m_Properties)
        if (property.PropertyType() == ItemPropertyType::Attachment) {
            add(property.ItemId(), 1);
            property.SetItemId(ItemDatabase::NullItem.m_Id);
        }
    return parts;
}

// Sets no limits; the callers do. A stack that was wholly spread over a container ends at 0 here.
void Item::SetCurrentStackSize(int size) {
    if (size == m_CurrentStackSize) return;
    m_CurrentStackSize = size;
    onStackChanged.Raise();
}

ItemProperty* Item::GetProperty(ItemPropertyReference id) {
    const auto found = std::ranges::find(m_Properties, id, &ItemProperty::PropertyId);
    return found == m_Properties.end() ? nullptr : &*found;
}

ItemProperty* Item::GetProperty(std::string_view name) {
    const auto found = std::ranges::find(m_Properties, name, &ItemProperty::PropertyName);
    return found == m_Properties.end() ? nullptr : &*found;
}

void WriteSaved(engine::SaveWriter& out, const std::shared_ptr<Item>& item) {
    if (item) engine::WriteSaved(out, SavedItem{item->Id(), item->CurrentStackSize(), item->Properties()});
    else out.Nothing();
}

void ReadSaved(engine::SaveReader& in, std::shared_ptr<Item>& item) {
    item.reset();
    if (in.Nothing()) return;
    SavedItem saved;
    engine::ReadSaved(in, saved);
    for (const ItemPropertyInfo& known : ItemDatabase::GetItemById(saved.id).m_Properties)  // also those that are new
        if (std::ranges::find(saved.properties, known.m_Id, &ItemProperty::PropertyId) == saved.properties.end())
            saved.properties.emplace_back(known);
    // This constructor doesn't clamp, so a saved stack of 10 stays 10 even if its kind now stacks
    // to 5.
    item = std::make_shared<Item>(saved.id, saved.count, std::move(saved.properties));
}

}  // namespace survival
