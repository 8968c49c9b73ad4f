#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/ui.h"
#include "ui/MessageDisplayerUI.h"

namespace ui {

/// Shows the messages of ShowMessage_Center, one at a time.
class MessageDisplayerMobileTemplateUI : public engine::Component {
public:
    engine::Ref<engine::PanelMotion> row;  // what comes and goes
    engine::Ref<engine::Label> text;
    engine::Ref<engine::UiImage> icon;

protected:
    void WhenCreated() override;

private:
    void Show(std::string message, MessageDisplayerColorType color);
    engine::Routine Hide();

    engine::RoutineRef hiding;

    BOOST_DESCRIBE_CLASS(MessageDisplayerMobileTemplateUI, (engine::Component), (row, text, icon), (), ())
};

}  // namespace ui
