#pragma once

#include "core/effects/Easer.h"
#include "engine/data/Type.h"
#include "engine/object/object.h"
#include "engine/time/Tween.h"

namespace core {

/// Whatever the property takes: a number, a vector, or a colour such as "#FFC43A".
struct TweenEnd {
    engine::Vec4 parts{0};
};
void ReadData(const engine::Json& value, TweenEnd& out, engine::DataReader& reader);

enum class ComponentTweenType {
    PositionTween,       // in the world; so is RotationTween
    RotationTween,       // each Euler angle by itself, never the shorter way round
    LocalPositionTween,  // within the parent
    LocalRotationTween,
    LocalScaleTween,
    AnchoredPositionTween,  // of an element of a screen
    AnchoredScaleTween,     // its size
    CanvasGroupAlphaTween,  // opacity of a Group
    GraphicAlphaTween,      // of whatever is seen on a screen
    GraphicColorTween,
    SpriteRendererAlphaTween,  // of a picture in the world
    SpriteRendererColorTween
};
BOOST_DESCRIBE_ENUM(ComponentTweenType, PositionTween, RotationTween, LocalPositionTween, LocalRotationTween,
                    LocalScaleTween, AnchoredPositionTween, AnchoredScaleTween, CanvasGroupAlphaTween,
                    GraphicAlphaTween, GraphicColorTween, SpriteRendererAlphaTween, SpriteRendererColorTween)

/// One property on its way to another value.
struct ComponentTween {
    ComponentTweenType type = ComponentTweenType::LocalPositionTween;
    engine::Ref<engine::SceneObject> _component;  // whose property it is
    float _delay = 0, _duration = 1;              // seconds; the second of one way
    EaseType _easeType = EaseType::Linear;
    bool _fromIsCurrent = true;  // starts where the property stands, instead of at _valueFrom
    TweenEnd _valueFrom;
    bool _toIsRelative = false;  // ends at _valueFrom + _valueTo, instead of at _valueTo
    TweenEnd _valueTo;

    /// Not a tween when the object has no such property; the log says so.
    engine::Tween Start() const;

    BOOST_DESCRIBE_CLASS(ComponentTween, (),
                         (type, _component, _delay, _duration, _easeType, _fromIsCurrent, _valueFrom, _toIsRelative,
                          _valueTo),
                         (), ())
};

/// Tweens that run side by side, each after its own delay.
struct TweenSequence {
    int _loopCount = 0;         // rounds after the first one
    bool _usePingPong = false;  // each round leads there and back
    std::vector<ComponentTween> _tweens;

    BOOST_DESCRIBE_CLASS(TweenSequence, (), (_loopCount, _usePingPong, _tweens), (), ())
};

/// A motion that is described in data, to be played by code, by events, or whenever the object is switched on:
///
///     "TweenAnimation": { "_playOnEnable": true, "_tweenSequence": { "_tweens": [
///         { "type": "LocalScaleTween", "_component": "Car", "_valueTo": [1.1, 1.1, 1.1], "_duration": 0.2 } ] } }
///
/// Motions that only code knows are single lines with engine::Tween, which also runs these.
class TweenAnimation : public engine::Component {
public:
    void PlayAnimation();    // anew, when it is running
    void CancelAnimation();  // everything stays where it is

protected:
    void WhenEnabled() override;
    void WhenDisabled() override { CancelAnimation(); }

private:
    bool _playOnEnable = false, _useUnscaledTime = false;
    TweenSequence _tweenSequence;
    std::vector<engine::Tween> running;

    BOOST_DESCRIBE_CLASS(TweenAnimation, (engine::Component), (PlayAnimation, CancelAnimation), (),
                         (_playOnEnable, _useUnscaledTime, _tweenSequence))
};

}  // namespace core
