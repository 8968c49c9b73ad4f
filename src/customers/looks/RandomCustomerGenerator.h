#pragma once

#include "engine/object/Component.h"

namespace customers {

/// A plain look for somebody in the background, another one each time they appear: everyday clothes, and little else.
class RandomCustomerGenerator : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(RandomCustomerGenerator, (engine::Component), (), (), ())
};

}  // namespace customers
