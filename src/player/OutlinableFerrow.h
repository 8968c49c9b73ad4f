#pragma once

#include "engine/object/Component.h"

#include <functional>

namespace player {

/// The line round an object that is aimed at. It covers the models on this object and below it, but for
/// things there that have a line of their own.
class OutlinableFerrow : public engine::Component {
public:
    bool Locked = false;  // others decide about the line; hovering leaves it alone
    /// While this says yes, the line stays on in green when nobody aims at the object, as on a shelf with free places.
    std::function<bool()> staysGreen;

    void ActiveOutline();
    void DisableOutline();
    /// Switches the line on in another colour.
    void SetColorOutline(engine::Color color);

private:
    void Show(engine::Color shown, float shownWidth);

    engine::Color color{1, 1, 1, 1};
    float width = 3;  // pixels in a picture 720 high

    BOOST_DESCRIBE_CLASS(OutlinableFerrow, (engine::Component), (Locked, ActiveOutline, DisableOutline), (),
                         (color, width))
};

}  // namespace player
