#pragma once

#include "engine/object/Component.h"

namespace office {

/// Scenery that data may ask to be carried like other things, and that stays where it is.
class CarryStub : public engine::Component {
public:
    void Carry() {}

private:
    BOOST_DESCRIBE_CLASS(CarryStub, (engine::Component), (Carry), (), ())
};

}  // namespace office
