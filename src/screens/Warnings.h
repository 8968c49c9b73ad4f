#pragma once

#include "engine/object/Component.h"
#include "world/day/NotificationUI.h"

namespace screens {

/// Tells what is about to cost money while the player can still see to it: bills on their last day, prices after the
/// market has moved, goods that are sold out, and goods that no shelf has a board for.
class Warnings : public engine::Component {
protected:
    void WhenCreated() override;

private:
    void TellMorning();

    bool marketMoved = false;  // since the last morning
    engine::Ref<world::NotificationUI> notices;

    BOOST_DESCRIBE_CLASS(Warnings, (engine::Component), (TellMorning), (), (notices))
};

}  // namespace screens
