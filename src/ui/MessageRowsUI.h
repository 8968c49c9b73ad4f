#pragma once

#include "engine/object/object.h"
#include "ui/MessageDisplayerUI.h"

namespace ui {

/// Shows the messages of ShowMessage_Left in its children, as many at a time as there are; the next one takes the place
/// of the oldest. Where there are several of these, the one that was switched on last shows them.
class MessageRowsUI : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    struct Row {
        engine::Ref<engine::SceneObject> object;
        double until = 0;  // real time
    };
    void Show(std::string text, engine::Color color);

    std::vector<Row> rows;
    static inline std::vector<MessageRowsUI*> all;  // that are switched on

    BOOST_DESCRIBE_CLASS(MessageRowsUI, (engine::Component), (), (), ())
};

}  // namespace ui
