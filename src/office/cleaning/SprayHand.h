#pragma once

#include "office/cleaning/BugHouseDirty.h"
#include "office/cleaning/CleaningHand.h"

namespace office {

/// The spray against insects.
class SprayHand : public CleaningHand {
protected:
    void Clean(engine::Vec3 place) override;
    void Stop() override;

private:
    engine::Ref<engine::Particles> jet;  // out of the can
    engine::Ref<BugHouseDirty> bug;      // that it works on

    BOOST_DESCRIBE_CLASS(SprayHand, (CleaningHand), (), (), (jet))
};

}  // namespace office
