#pragma once

#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "world/day/NotificationUI.h"

namespace screens {

/// Tells of what happened while the player was busy: a delivery, a new level, which is a reason to cheer, and what the
/// night has changed. All but the delivery waits until the player is free to do something about it.
class ShopNotices : public engine::Component {
protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void ShowLevel();
    engine::Routine Cheer();
    engine::Routine TellOfNewGoods(int level);
    engine::Routine TellOfMorning();
    void ThrowConfetti();

    engine::Ref<world::NotificationUI> notices;
    engine::Ref<engine::PanelMotion> banner;
    engine::Ref<engine::Label> levelText;
    engine::Ref<engine::Transform> sky;  // where confetti flies
    engine::Ref<engine::Template> confetti;
    engine::RoutineRef cheering, morning;
    engine::Ref<engine::Element> messages, card, darts;
    bool isAtTill = false;

    BOOST_DESCRIBE_CLASS(ShopNotices, (engine::Component), (), (),
                         (notices, messages, card, darts, banner, levelText, sky, confetti))
};

}  // namespace screens
