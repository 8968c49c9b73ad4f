#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/sound/SoundClip.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/ItemGenerator.h"
#include "survival/items/StationUI.h"

namespace survival {

/// A crate in which the player keeps things.
class StorageStation : public player::Interactable, public IExternalContainer, public core::ISaveableComponent {
public:
    ItemContainer* Contents() override;

    void OpenStation();
    void CloseStation();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

private:
    int m_StorageSpots = 24;
    std::vector<ItemGenerator> m_InitialItems;
    bool m_CanAddItems = true, m_CanRemoveItems = true;
    engine::SoundClip m_OpenSound, m_CloseSound;
    engine::Event<> m_OnOpenCallback, m_OnCloseCallback;  // for its lid
    std::unique_ptr<ItemContainer> m_ItemContainer;       // made when it is first asked for

    BOOST_DESCRIBE_CLASS(StorageStation, (player::Interactable), (m_OnOpenCallback, m_OnCloseCallback), (),
                         (m_StorageSpots, m_InitialItems, m_CanAddItems, m_CanRemoveItems, m_OpenSound, m_CloseSound))
};

class StorageCrateUI : public StationUI<StorageStation> {
private:
    void Opened() override;
    void Closed() override;

    engine::Ref<engine::Label> m_NameText;
    engine::Ref<ItemContainerUI> m_ItemContainer;

    BOOST_DESCRIBE_CLASS(StorageCrateUI, (StationUI<StorageStation>), (), (), (m_NameText, m_ItemContainer))
};

}  // namespace survival
