#pragma once

#include "engine/object/Component.h"

namespace ui {

/// Base of whatever fills a part of a screen and is opened and closed by its owner: programs of the shop computer, and
/// the pages within them.
class Panel : public engine::Component {
public:
    virtual void OpenUI() = 0;
    virtual void CloseUI() = 0;
    /// How many things wait there for the player; shown as a badge.
    virtual int GetNotifiyCount() { return 0; }

private:
    BOOST_DESCRIBE_CLASS(Panel, (engine::Component), (OpenUI, CloseUI), (), ())
};

}  // namespace ui
