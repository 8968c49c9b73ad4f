#pragma once

#include "player/PlayerUIBehaviour.h"
#include "survival/items/InventoryInspectManager.h"
#include "ui/PanelUI.h"

namespace survival {

/// The open backpack as a whole: shows its panels as long as the player looks into it, alone or beside a station. Its
/// key is told for a while whenever something new lies in there.
class InventoryPanelsManagerUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnDetachment() override;
    void ForgetKey();

private:
    void Show(InventoryInspectState state);
    void TellKey(const ItemSlot* slot, ItemSlotChangeType change);
    void Hide();

    struct PanelActivator {
        InventoryInspectState ActivationStates = InventoryInspectState::Everything;  // when it is shown
        engine::Ref<ui::PanelUI> Panel;
        BOOST_DESCRIBE_CLASS(PanelActivator, (), (ActivationStates, Panel), (), ())
    };
    std::vector<PanelActivator> m_PanelsToShowOnInspection;

    BOOST_DESCRIBE_CLASS(InventoryPanelsManagerUI, (player::PlayerUIBehaviour), (ForgetKey), (),
                         (m_PanelsToShowOnInspection))
};

}  // namespace survival
