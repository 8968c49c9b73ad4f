#pragma once

#include "engine/ui/Toggle.h"
#include "ui/ComputerWindowTab.h"

namespace ui {

/// A window with several pages, of which the tabs in its bar show one at a time. It opens with the first. A tab whose
/// page isn't there yet is switched off in data ("interactable": false).
class PanelSelection : public ComputerWindowTab {
public:
    void OpenUI() override;
    void CloseUI() override;

protected:
    void WhenCreated() override;
    virtual void SelectedButton(int index);  // -1: none

private:
    engine::Ref<engine::ToggleGroup> buttons;
    std::vector<engine::Ref<Panel>> panels;  // in the order of the tabs; a tab may have none

    BOOST_DESCRIBE_CLASS(PanelSelection, (ComputerWindowTab), (), (), (buttons, panels))
};

}  // namespace ui
