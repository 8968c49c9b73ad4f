#pragma once

#include "engine/object/Component.h"

namespace world {

/// What is below it is there only from dusk until the next morning.
class EveningOnly : public engine::Component {
protected:
    void EachFrame() override;

private:
    float from = 0.7f;  // of Daylight::Evening

    BOOST_DESCRIBE_CLASS(EveningOnly, (engine::Component), (), (), (from))
};

}  // namespace world
