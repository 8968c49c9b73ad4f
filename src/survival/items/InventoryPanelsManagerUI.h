#pragma once

#include "player/PlayerUIBehaviour.h"
#include "survival/items/InventoryInspectManager.h"
#include "ui/PanelUI.h"

namespace survival {

/// The open backpack as a whole: shows its panels as long as the player looks into it, alone or beside a station.
class InventoryPanelsManagerUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnDetachment() override;

private:
    void Show(InventoryInspectState state);
    void Hide();

    struct PanelActivator {
        InventoryInspectState ActivationStates = InventoryInspectState::Everything;  // when it is shown
        engine::Ref<ui::PanelUI> Panel;
        BOOST_DESCRIBE_CLASS(PanelActivator, (), (ActivationStates, Panel), (), ())
    };
    std::vector<PanelActivator> m_PanelsToShowOnInspection;
    engine::Ref<ui::PanelUI> keys;  // give way to what shows how far something is

    BOOST_DESCRIBE_CLASS(InventoryPanelsManagerUI, (player::PlayerUIBehaviour), (), (),
                         (m_PanelsToShowOnInspection, keys))
};

}  // namespace survival
