#pragma once

#include "office/cleaning/CleaningHand.h"

namespace office {

/// The sponge against stains.
class PlayerCleaningHand : public CleaningHand {
protected:
    void WhenCreated() override { normalPos = grip->LocalPosition(); }
    void Clean(engine::Vec3 place) override;
    void Stop() override;

private:
    engine::Ref<engine::Transform> grip;  // rubs in circles
    engine::Vec3 normalPos{0};

    BOOST_DESCRIBE_CLASS(PlayerCleaningHand, (CleaningHand), (), (), (grip))
};

}  // namespace office
