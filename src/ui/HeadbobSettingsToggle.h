#pragma once

#include "engine/object/Component.h"

namespace ui {

/// Lets the player switch off how steps rock the view, with the Toggle beside it. Kept as "HeadbobToggle", where 1 is
/// off.
class HeadbobSettingsToggle : public engine::Component {
public:
    static inline engine::Event<bool> headBobSettingsToggleOnChanged;
    static bool IsOn();

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(HeadbobSettingsToggle, (engine::Component), (), (), ())
};

}  // namespace ui
