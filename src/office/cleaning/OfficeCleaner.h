#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "office/cleaning/BugHouseDirty.h"

namespace office {

/// Somebody who is paid for it: walks from one piece of dirt to the next until nothing is left, and waits for more
/// where they began. Needs a NavAgent beside it.
class OfficeCleaner : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenEnabled() override { StartRoutine(Work()); }
    void WhenDisabled() override;

private:
    engine::Routine Work();
    engine::Routine Go(engine::Vec3 place);

    engine::Vec3 home{0};
    engine::Quat homeTurn = engine::noTurn;
    engine::Ref<BugHouseDirty> nest;  // that they spray

    BOOST_DESCRIBE_CLASS(OfficeCleaner, (engine::Component), (), (), ())
};

}  // namespace office
