#pragma once

#include "engine/object/Component.h"

namespace ui {

/// A panel that is shown and hidden. The motion and the sounds come from the PanelMotion beside it; without one it
/// appears at once.
class PanelUI : public engine::Component {
public:
    engine::Event<bool> onToggled;  // whether it is visible now

    void Show(bool show);
    void Open() { Show(true); }
    void Close() { Show(false); }
    /// Hidden, without a sound and without telling anybody.
    void ResetToDefault();
    bool IsVisible() const { return visible; }

protected:
    void WhenStarted() override;

private:
    bool m_ShowOnAwake = false, visible = false, settled = false;
    engine::Ref<PanelUI> scrim;  // dims what is behind, as long as this is visible

    BOOST_DESCRIBE_CLASS(PanelUI, (engine::Component), (onToggled, Show, Open, Close, ResetToDefault), (),
                         (m_ShowOnAwake, scrim))
};

}  // namespace ui
