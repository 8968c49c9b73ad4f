#pragma once

#include "engine/animation/Animated.h"
#include "engine/object/Component.h"

namespace engine {

/// Fades, switches off or lets clicks through a whole part of the screen: what it stands on and all below.
class Group : public Component, public ColorAnimated {
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float value) { alpha = value; }
    Color AnimatedColor() const override { return Color{}.WithAlpha(alpha); }  // a clip can only fade it
    void SetAnimatedColor(Color value) override { alpha = value.a; }

    bool interactable = true;   // controls in it can be used
    bool blocksPointer = true;  // false: the pointer goes through to what is behind

private:
    float alpha = 1;

    BOOST_DESCRIBE_CLASS(Group, (Component), (SetAlpha, interactable, blocksPointer), (), (alpha))
};

/// Cuts off what is below it in the tree at the edges of its rectangle.
class Mask : public Component {
    BOOST_DESCRIBE_CLASS(Mask, (Component), (), (), ())
};

}  // namespace engine
