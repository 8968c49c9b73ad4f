#pragma once

#include "core/input/InputManager.h"
#include "engine/ui/Toggle.h"
#include "ui/PanelUI.h"

namespace ui {

/// The settings screen, with a page for each section. The template ui/settings is the whole of it.
class SettingsUI : public engine::Component {
public:
    engine::Event<bool> onToggled;  // whether it is open now

    void Open();
    /// Asks what becomes of changes that aren't applied yet.
    void Close();
    void ShowPage(int index);
    void Apply();
    void Undo();
    void Reset();  // all settings, and the keys

protected:
    void WhenCreated() override;

private:
    void Leave();
    void ShowWhatWaits();

    engine::Ref<PanelUI> panel;
    engine::Ref<engine::ToggleGroup> sections;
    std::vector<engine::Ref<engine::SceneObject>> pages;  // in the order of the sections
    engine::Ref<engine::SceneObject> waiting;             // the buttons for changes that aren't applied yet
    engine::Ref<core::InputDataHolder> keys;

    BOOST_DESCRIBE_CLASS(SettingsUI, (engine::Component), (onToggled, Open, Close, ShowPage, Apply, Undo, Reset), (),
                         (panel, sections, pages, waiting, keys))
};

}  // namespace ui
