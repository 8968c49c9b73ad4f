#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

/// A ring that fills clockwise from the top: how long a key is held, how far a level is.
class ProgressRing : public Graphic {
public:
    float Fill() const { return fill; }
    void SetFill(float share) { fill = share; }  // 0..1
    bool onNight = false;                        // stands over the world or on a dark surface

    void Paint(Brush& brush, Vec2 size) const override;

protected:
    Color OwnColor() const override;

private:
    float fill = 0;

    BOOST_DESCRIBE_CLASS(ProgressRing, (Graphic), (SetFill, onNight), (), (fill))
};

}  // namespace engine
