#pragma once

#include "engine/object/Component.h"

namespace player {

/// The line round an object that is aimed at. It covers the models on this object and below it.
class OutlinableFerrow : public engine::Component {
public:
    bool Locked = false;  // others decide about the line; hovering leaves it alone

    void ActiveOutline();
    void DisableOutline();
    /// Switches the line on in another colour.
    void SetColorOutline(engine::Color color);

private:
    void Show(float shownWidth);

    engine::Color color{1, 1, 1, 1};
    float width = 3;  // pixels in a picture 720 high

    BOOST_DESCRIBE_CLASS(OutlinableFerrow, (engine::Component), (Locked, ActiveOutline, DisableOutline), (),
                         (color, width))
};

}  // namespace player
