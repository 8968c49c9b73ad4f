#pragma once

#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "world/day/NotificationUI.h"

namespace screens {

/// Tells of what happened while the player was busy: a delivery, and a new level, which is a reason to cheer.
class ShopNotices : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    void Listen();
    void ShowLevel();
    engine::Routine Cheer();
    void ThrowConfetti();

    engine::Ref<world::NotificationUI> notices;
    engine::Ref<engine::PanelMotion> banner;
    engine::Ref<engine::Label> levelText;
    engine::Ref<engine::Transform> sky;  // where confetti flies
    engine::Ref<engine::Template> confetti;

    BOOST_DESCRIBE_CLASS(ShopNotices, (engine::Component), (), (), (notices, banner, levelText, sky, confetti))
};

}  // namespace screens
