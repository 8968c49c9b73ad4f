#pragma once

#include "core/Singletons.h"
#include "engine/ui/Label.h"
#include "ui/PanelUI.h"

namespace ui {

/// Tells the player something that has to be read: everything waits until "Done", and there is no pausing meanwhile.
class InfoBoxUI : public core::pinnacrest::Singleton<InfoBoxUI> {
public:
    void OpenInfoBoxUI(std::string text);
    void DoneButtonClick();

private:
    engine::Ref<PanelUI> infoBoxTemplate;
    engine::Ref<engine::Label> infoText;

    BOOST_DESCRIBE_CLASS(InfoBoxUI, (engine::Component), (OpenInfoBoxUI, DoneButtonClick), (),
                         (infoBoxTemplate, infoText))
};

}  // namespace ui
