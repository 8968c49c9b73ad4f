#pragma once

#include "engine/object/Component.h"

namespace world {

/// Lights the moving lights below it from the end of the day until the shop opens.
class DayNightLight : public engine::Component {
protected:
    void WhenCreated() override;

private:
    void Switch(bool on);

    BOOST_DESCRIBE_CLASS(DayNightLight, (engine::Component), (), (), ())
};

}  // namespace world
