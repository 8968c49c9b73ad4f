#include "survival/items/ItemPickup.h"

#include "core/GAFerrow.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/sound/Sound.h"
#include "survival/items/Inventory.h"
#include "ui/MessageDisplayerUI.h"

namespace survival {

using engine::Texts;
using engine::Time;

REGISTER_COMPONENT(ItemPickup)

void ItemPickup::WhenStarted() {
    Interactable::WhenStarted();
    const ItemInfo& itemInfo = ItemDatabase::GetItemById(m_Item);
    if (!m_ItemInstance && &itemInfo != &ItemDatabase::NullItem)
        LinkWithItem(std::make_shared<Item>(itemInfo, m_ItemCount));
    if (!m_ItemInstance) engine::Destroy(&Object());
}

void ItemPickup::LinkWithItem(std::shared_ptr<Item> item) {
    m_ItemInstance = std::move(item);
    if (!m_ItemInstance) return;
    m_Item = m_ItemInstance->Id();
    SetDescriptionText(m_ItemInstance->Describe());
    SetPicture(m_ItemInstance->Icon());
    auto* model = GetComponent<engine::Model>();
    if (const std::string looks = m_ItemInstance->AttachedLooks(); model && !looks.empty())
        model->SetShape(model->Shape() + looks);
    const std::vector<engine::SceneObject*> shapes = Object().ChildObjects();
    const int shown = m_ItemInstance->Info().automatID;
    if (shown >= 0 && shown < static_cast<int>(shapes.size())) shapes[shown]->SetActive(true);
}

void ItemPickup::OnInteract(player::ICharacter& character) {
    if (!Time::Reached(m_NextTimeCanInteract)) return;
    m_NextTimeCanInteract = Time::now + 0.5;
    Interactable::OnInteract(character);
    auto* inventory = character.GetModule<Inventory>();
    if (!InteractionEnabled() || !m_ItemInstance || !inventory) return;

    const int stack = m_ItemInstance->CurrentStackSize();
    int added = inventory->AddItem(m_ItemInstance, m_PrimaryFlags);
    if (added < stack) added += inventory->AddItem(m_ItemInstance, ItemContainerFlags::Everything);
    if (added <= 0) return ui::MessageDisplayerUI::Refuse("Camp/backpackFull");

    SayPickedUp(m_ItemInstance->Info(), added, stack == 1);
    if (!m_PickUpSound.Empty()) engine::Sound::Play(m_PickUpSound);
    if (added >= stack) {
        core::GAFerrow::SendEvent(takenEvent);
        engine::Destroy(&Object());
    } else SetDescriptionText(m_ItemInstance->Describe());
}

void ItemPickup::SayPickedUp(const ItemInfo& item, int count, bool wasSingle) {
    const std::string name = item.Title().Now();
    ui::MessageDisplayerUI::ShowMessage_Center(
        wasSingle ? Texts::Get("General1", "PickedUp", {{"name", name}})
                  : Texts::Get("General1", "PickedUpMany", {{"count", std::to_string(count)}, {"name", name}}),
        false, ui::MessageDisplayerColorType::Green, true);
}

ItemPickup::SaveList ItemPickup::SaveMembers() { return {m_ItemInstance}; }

void ItemPickup::LoadMembers(const SaveList& members) {
    std::shared_ptr<Item> item;
    members.Read(item);
    LinkWithItem(std::move(item));
}

}  // namespace survival
