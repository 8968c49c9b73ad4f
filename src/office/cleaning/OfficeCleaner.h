#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace office {

/// Somebody who is paid for it: walks from one piece of dirt to the next until nothing is left, and waits for more
/// where they began. Needs a NavAgent beside it.
class OfficeCleaner : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenEnabled() override { StartRoutine(Work()); }

private:
    engine::Routine Work();
    engine::Routine Go(engine::Vec3 place);

    engine::Vec3 home{0};
    engine::Quat homeTurn = engine::noTurn;

    BOOST_DESCRIBE_CLASS(OfficeCleaner, (engine::Component), (), (), ())
};

}  // namespace office
