#include "survival/items/StorageStation.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

namespace survival {

REGISTER_COMPONENT(StorageStation)
REGISTER_COMPONENT(StorageCrateUI)

ItemContainer* StorageStation::Contents() {
    if (m_ItemContainer) return m_ItemContainer.get();
    m_ItemContainer = std::make_unique<ItemContainer>(ContainerGenerator{
        .m_Name = "Storage", .m_MaxWeight = 100, .m_Flag = ItemContainerFlags::External, .m_Size = m_StorageSpots});
    for (const ItemGenerator& generator : m_InitialItems) m_ItemContainer->AddItem(generator.GenerateItem());
    m_ItemContainer->CanAddItems = m_CanAddItems;
    m_ItemContainer->CanRemoveItems = m_CanRemoveItems;
    return m_ItemContainer.get();
}

void StorageStation::OpenStation() {
    m_OnOpenCallback.Raise();
    engine::Sound::Play(m_OpenSound);
}

void StorageStation::CloseStation() {
    m_OnCloseCallback.Raise();
    engine::Sound::Play(m_CloseSound);
}

StorageStation::SaveList StorageStation::SaveMembers() { return Contents()->Saved(); }

void StorageStation::LoadMembers(const SaveList& members) {
    m_ItemContainer = std::make_unique<ItemContainer>(members);
}

void StorageCrateUI::Opened() {
    m_NameText->SetText(Station()->InteractionText());
    m_ItemContainer->AttachToContainer(Station()->Contents());
    Station()->OpenStation();
}

void StorageCrateUI::Closed() {
    m_ItemContainer->DetachFromContainer();
    if (Station()) Station()->CloseStation();
}

}  // namespace survival
