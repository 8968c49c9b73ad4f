#include "casino/roulette/LimitBetPlate.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(LimitBetPlate)

void LimitBetPlate::WhenCreated() {
    const auto dollars = [](int sum) { return Phrase(FormatDollars(sum)); };
    Need<Label>().SetText(Phrase::Entry("Casino/limits", {{"min", dollars(min)}, {"max", dollars(max)}}));
}

bool LimitBetPlate::AllowLimit(int total) {
    if (total >= min && total <= max) return true;
    auto& label = Need<Label>();
    Tweens::Finish(label);
    Tween::Tint(label, Color(1, 1, 1, 1), 0.15f).SetLoops(4, TweenLoop::BackAndForth);
    Tweens::Finish(GetTransform());
    Tween::PunchScale(GetTransform(), Vec3(0.15f), 0.6f, 4);
    return false;
}

}  // namespace casino
