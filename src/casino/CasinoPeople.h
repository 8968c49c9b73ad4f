#pragma once

#include "engine/object/Component.h"

namespace casino {

/// Those below it are there while the player is near.
class CasinoPeople : public engine::Component {
protected:
    void EachFrame() override;

private:
    float near = 24;  // metres
    float far = 30;   // beyond, they are gone

    BOOST_DESCRIBE_CLASS(CasinoPeople, (engine::Component), (), (), (near, far))
};

}  // namespace casino
