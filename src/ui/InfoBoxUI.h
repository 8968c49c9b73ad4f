#pragma once

#include "engine/ui/Label.h"
#include "ui/PanelUI.h"

namespace ui {

/// Tells the player something that has to be read: everything waits until "Done", and there is no pausing meanwhile.
class InfoBoxUI : public engine::Component {
public:
    static InfoBoxUI* Instance() { return instance; }

    void OpenInfoBoxUI(std::string text);
    void DoneButtonClick();

protected:
    void WhenCreated() override { instance = this; }

private:
    static inline engine::Ref<InfoBoxUI> instance;
    engine::Ref<PanelUI> infoBoxTemplate;
    engine::Ref<engine::Label> infoText;

    BOOST_DESCRIBE_CLASS(InfoBoxUI, (engine::Component), (OpenInfoBoxUI, DoneButtonClick), (),
                         (infoBoxTemplate, infoText))
};

}  // namespace ui
