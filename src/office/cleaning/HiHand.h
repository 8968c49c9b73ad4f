#pragma once

#include "engine/object/object.h"
#include "engine/time/Routine.h"

namespace office {

/// A hand that waves as soon as it comes up, and goes again.
class HiHand : public engine::Component {
protected:
    void WhenCreated() override { straight = grip->LocalRotation(); }
    void WhenEnabled() override { StartRoutine(Wave()); }

private:
    engine::Routine Wave();

    engine::Ref<engine::Transform> grip;
    engine::Quat straight{engine::noTurn};

    BOOST_DESCRIBE_CLASS(HiHand, (engine::Component), (), (), (grip))
};

}  // namespace office
