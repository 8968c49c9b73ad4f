#pragma once

#include "engine/object/Component.h"

namespace survival {

/// On the roof over one floor of a hut: has no eaves where the next floor has a roof, too, as they would hang into the
/// room there.
class HutRoof : public engine::Component {
protected:
    void EachFrame() override;

private:
    double nextLook = 0;  // game time

    BOOST_DESCRIBE_CLASS(HutRoof, (engine::Component), (), (), ())
};

}  // namespace survival
