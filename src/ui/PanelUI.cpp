/*
 * Shows and hides a panel. Show changes something only when the state differs, and then tells the
 * listeners.
 */
#include "ui/PanelUI.h"

#include "engine/data/describe.h"
#include "engine/ui/PanelMotion.h"

namespace ui {

REGISTER_COMPONENT(PanelUI)

void PanelUI::WhenStarted() {
    if (settled) return;  // somebody has shown it already
    if (m_ShowOnAwake) Show(true);
    else ResetToDefault();
}

void PanelUI::Show(bool show) {
    // Set even when nothing changes, so an early Show(false) also keeps WhenStarted from opening
    // the panel.
    settled = true;
    if (visible == show) return;
    visible = show;
    if (scrim) scrim->Show(show);
    if (auto* motion = GetComponent<engine::PanelMotion>()) {
        if (show) motion->Open();
        else motion->Close();
    } else {
        Object().SetActive(show);
    }
    onToggled.Raise(show);
}

void PanelUI::ResetToDefault() {
    settled = true;
    visible = false;
    Object().SetActive(false);
}

}  // namespace ui
