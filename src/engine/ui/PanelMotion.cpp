#include "engine/ui/PanelMotion.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "engine/ui/Group.h"
#include "engine/ui/Theme.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(PanelMotion, -800)

/// The first of the theme's values that this motion has; names begin behind "motion.panel".
float PanelMotion::Value(std::initializer_list<const char*> names, float fallback) const {
    for (const char* name : names)
        if (const std::string path = "motion." + motion + name; Theme::Has(path)) return Theme::Number(path);
    return fallback;
}

std::string PanelMotion::Curve(std::initializer_list<const char*> names) const {
    for (const char* name : names)
        if (const std::string path = "motion." + motion + name; Theme::Has(path)) return Theme::Word(path);
    return "outQuad";
}

void PanelMotion::Show(Vec2 shift, Vec2 scale, float alpha) {
    GetTransform().SetLocalPosition(Vec3(shift, 0));
    GetTransform().SetLocalScale(Vec3(scale, 1));
    Group* group = GetComponent<Group>();
    // Never quite 0, which would switch it off for the pointer, too.
    (group ? *group : Object().AddComponent<Group>()).SetAlpha(std::max(alpha, 0.01f));
}

void PanelMotion::Open() {
    if (isOpen) return;
    if (!Object().IsActive()) return Object().SetActive(true);  // which comes back by WhenEnabled
    PlayOpening();
}

void PanelMotion::WhenEnabled() { PlayOpening(); }

void PanelMotion::WhenDisabled() {
    Tweens::Stop(*this);
    if (!isOpen) Object().SetActive(false);  // was closing: it doesn't come back together with what it stands on
    isOpen = false;
}

void PanelMotion::PlayOpening() {
    isOpen = true;
    Tweens::Stop(*this);
    if (!openSound.Empty()) Sound::Play(openSound);
    const float seconds =
        Theme::calm ? Theme::Number("motion.calm.seconds") : Value({"Open.seconds", ".inSeconds", ".seconds"}, 0.2f);
    const float fade = Theme::calm ? seconds : Value({"Open.fadeSeconds"}, seconds);
    const Vec2 from(Value({"Open.fromX", ".fromX"}, 0), -Value({"Open.fromY", ".fromY"}, 0));
    const float small = Value({"Open.scaleFrom", ".scaleFrom"}, 1),
                low = Value({"Open.scaleYFrom", ".scaleYFrom"}, small);
    const std::string curve = Curve({"Open.curve", ".inCurve", ".curve"}), fadeCurve = Curve({"Open.fadeCurve"});
    const auto show = [=, this](float time) {
        const float way = Theme::calm ? 1 : Theme::Ease(curve, time / seconds);
        Show(from * (1 - way), {small + (1 - small) * way, low + (1 - low) * way}, Theme::Ease(fadeCurve, time / fade));
    };
    show(0);
    Tween::Count(*this, 0.0f, seconds, seconds, show)
        .SetEase(Ease::Linear)
        .SetDelay(delay)
        .InRealTime()
        .WhenDone(this, [this] { onOpened.Raise(); });
}

void PanelMotion::Close() {
    if (!isOpen) return;
    isOpen = false;
    Tweens::Stop(*this);
    if (!closeSound.Empty()) Sound::Play(closeSound);
    const float seconds = Theme::calm
                              ? Theme::Number("motion.calm.seconds")
                              : Value({"Close.seconds", ".outSeconds"}, Theme::Number("motion.panelClose.seconds"));
    const float small = Theme::calm ? 1 : Value({"Close.scaleTo"}, 1);
    const std::string curve = Curve({"Close.curve", ".outCurve"});
    const float alpha = GetComponent<Group>() ? GetComponent<Group>()->Alpha() : 1;
    const auto show = [=, this](float time) {
        const float way = Theme::Ease(curve, time / seconds);
        Show(Vec2(0), Vec2(1 + (small - 1) * way), alpha * (1 - way));
    };
    Tween::Count(*this, 0.0f, seconds, seconds, show).SetEase(Ease::Linear).InRealTime().WhenDone(this, [this] {
        Object().SetActive(false);
        onClosed.Raise();
    });
}

}  // namespace engine
