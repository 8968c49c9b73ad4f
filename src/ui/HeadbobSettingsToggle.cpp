#include "ui/HeadbobSettingsToggle.h"

#include "engine/data/describe.h"
#include "engine/storage/KeyValues.h"
#include "engine/ui/Toggle.h"

namespace ui {

using engine::KeyValues;

REGISTER_COMPONENT(HeadbobSettingsToggle)

bool HeadbobSettingsToggle::IsOn() { return KeyValues::GetInt("HeadbobToggle") != 1; }

void HeadbobSettingsToggle::WhenCreated() {
    auto& toggle = Need<engine::Toggle>();
    toggle.SetQuietly(IsOn());
    toggle.onChange.Add(this, [](bool isOn) {
        KeyValues::SetInt("HeadbobToggle", isOn ? 0 : 1);
        KeyValues::Save();
        headBobSettingsToggleOnChanged.Raise(isOn);
    });
}

}  // namespace ui
