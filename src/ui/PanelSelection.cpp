/*
 * Shows one page at a time. Opening, closing and clicks on the tabs all end in SelectedButton,
 * which closes the other pages before it opens the chosen one.
 */
#include "ui/PanelSelection.h"

#include "engine/data/describe.h"

namespace ui {

REGISTER_COMPONENT(PanelSelection)

void PanelSelection::WhenCreated() { buttons->onChange.Add(this, &PanelSelection::SelectedButton); }

void PanelSelection::OpenUI() {
    ComputerWindowTab::OpenUI();
    buttons->ChooseQuietly(0);
    SelectedButton(0);
}

void PanelSelection::CloseUI() {
    // No page has the index -1, so every page is closed before the window.
    SelectedButton(-1);
    ComputerWindowTab::CloseUI();
}

void PanelSelection::SelectedButton(int index) {
    for (int i = 0; i < static_cast<int>(panels.size()); ++i)
        if (i != index && panels[i]) panels[i]->CloseUI();
    if (index >= 0 && index < static_cast<int>(panels.size()) && panels[index]) panels[index]->OpenUI();
}

}  // namespace ui
