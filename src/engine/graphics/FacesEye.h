#pragma once

#include "engine/object/Component.h"

namespace engine {

/// Keeps a sign in the world turned to the player, so that it can be read from everywhere.
class FacesEye : public Component {
public:
    bool upright = true;   // stands, instead of leaning with the view
    float growsUntil = 0;  // metres up to which it looks equally large, to have its own size from there on; 0: always

protected:
    void LateFrame() override;

    BOOST_DESCRIBE_CLASS(FacesEye, (Component), (upright, growsUntil), (), ())
};

}  // namespace engine
