#pragma once

#include "engine/object/Component.h"

namespace engine {

/// Changes the whole picture of the world while switched on; what several ask for adds up. Tween its values. All at 0
/// cost nothing.
class ScreenEffects : public Component {
public:
    float exposure = 0;     // in stops: 1 is twice as bright, -1 half
    float saturation = 0;   // -1 is grey, 1 twice as colourful
    float vignette = 0;     // 0..1: how dark the corners get
    float colorFringe = 0;  // 0..1: colours part towards the edges
    float blur = 0;         // 0..1: all of it
    float focusBlur = 0;    // 0..1: what is nearer or farther than `focus`
    float focus = 1;        // metres

    static inline bool keepsSharp = false;  // the player wants no blur and no colour fringes

    /// The sum of all active ones.
    struct Sum {
        float exposure = 0, saturation = 0, vignette = 0, colorFringe = 0, blur = 0, focusBlur = 0, focus = 1;
    };
    static Sum Now();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

    BOOST_DESCRIBE_CLASS(ScreenEffects, (Component),
                         (exposure, saturation, vignette, colorFringe, blur, focusBlur, focus), (), ())
};

}  // namespace engine
