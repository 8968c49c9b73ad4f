#include "core/effects/TweenAnimation.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Element.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Group.h"

namespace core {

using namespace engine;

REGISTER_COMPONENT(TweenAnimation)

void ReadData(const Json& json, TweenEnd& out, DataReader& reader) {
    const JsonView value{json};
    if (value.Text()) {
        Color color;
        engine::ReadData(json, color, reader);
        out.parts = {color.r, color.g, color.b, color.a};
    } else if (value.IsList() && value.Size() <= 4) {
        out.parts = Vec4(0);
        for (std::size_t i = 0; i < value.Size(); ++i)
            engine::ReadData(value[i], out.parts[static_cast<int>(i)], reader);
    } else engine::ReadData(json, out.parts.x, reader);
}

namespace {

template <class V>
V As(Vec4 v) {
    if constexpr (std::is_same_v<V, Color>) return {v.x, v.y, v.z, v.w};
    else if constexpr (std::is_same_v<V, float>) return v.x;
    else return V(v);
}

template <class T, class Get, class Set>
Tween Animate(const ComponentTween& how, Get get, Set set) {
    T* part = how._component ? how._component->GetComponent<T>() : nullptr;
    if (!part) {
        LogError(how._component ? how._component->Path() : "Nothing", " can't be tweened: it has no such property");
        return {};
    }
    using V = std::decay_t<std::invoke_result_t<Get, T&>>;
    const Vec4 to = how._valueTo.parts + (how._toIsRelative ? how._valueFrom.parts : Vec4(0));
    Tween tween = Tween::Of(*part, get, set, As<V>(to), how._duration);
    if (!how._fromIsCurrent) tween.SetFrom(As<V>(how._valueFrom.parts));
    tween.SetDelay(how._delay).SetEase([ease = how._easeType](float time) { return Easer::Apply(ease, time); });
    return tween;
}

}  // namespace

Tween ComponentTween::Start() const {
    switch (type) {
        case ComponentTweenType::PositionTween:
            return Animate<Transform>(*this, &Transform::Position, &Transform::SetPosition);
        case ComponentTweenType::RotationTween:
            return Animate<Transform>(*this, &Transform::EulerAngles, &Transform::SetEulerAngles);
        case ComponentTweenType::LocalPositionTween:
            return Animate<Transform>(*this, &Transform::LocalPosition, &Transform::SetLocalPosition);
        case ComponentTweenType::LocalRotationTween:
            return Animate<Transform>(*this, &Transform::LocalEulerAngles, &Transform::SetLocalEulerAngles);
        case ComponentTweenType::LocalScaleTween:
            return Animate<Transform>(*this, &Transform::LocalScale, &Transform::SetLocalScale);
        case ComponentTweenType::AnchoredPositionTween:
            return Animate<Element>(*this, &Element::Position, &Element::SetPosition);
        case ComponentTweenType::AnchoredScaleTween:
            return Animate<Element>(*this, &Element::Size, &Element::SetSize);
        case ComponentTweenType::CanvasGroupAlphaTween:
            return Animate<Group>(*this, &Group::Alpha, &Group::SetAlpha);
        case ComponentTweenType::GraphicAlphaTween:
            return Animate<Graphic>(*this, &Graphic::Alpha, &Graphic::SetAlpha);
        case ComponentTweenType::GraphicColorTween:
            return Animate<Graphic>(*this, &Graphic::GetColor, &Graphic::SetColor);
        case ComponentTweenType::SpriteRendererAlphaTween:
            return Animate<Sprite>(
                *this, [](Sprite& s) { return s.GetColor().a; },
                [](Sprite& s, float alpha) { s.SetColor(s.GetColor().WithAlpha(alpha)); });
        case ComponentTweenType::SpriteRendererColorTween:
            return Animate<Sprite>(*this, &Sprite::GetColor, &Sprite::SetColor);
    }
    return {};
}

void TweenAnimation::WhenEnabled() {
    if (_playOnEnable) PlayAnimation();
}

void TweenAnimation::PlayAnimation() {
    CancelAnimation();
    const int rounds = std::max(_tweenSequence._loopCount, 0) + 1;
    for (const ComponentTween& one : _tweenSequence._tweens) {
        Tween tween = one.Start();
        if (!tween.IsRunning()) continue;
        if (_tweenSequence._usePingPong) tween.SetLoops(2 * rounds, TweenLoop::BackAndForth);
        else tween.SetLoops(rounds);
        if (_useUnscaledTime) tween.InRealTime();
        running.push_back(tween);
    }
}

void TweenAnimation::CancelAnimation() {
    for (Tween& tween : running) tween.Stop();
    running.clear();
}

}  // namespace core
