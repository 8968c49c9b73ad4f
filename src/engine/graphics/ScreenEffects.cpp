#include "engine/graphics/ScreenEffects.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(ScreenEffects)

namespace {

std::vector<ScreenEffects*> active;

}  // namespace

void ScreenEffects::WhenEnabled() { active.push_back(this); }
void ScreenEffects::WhenDisabled() { std::erase(active, this); }

ScreenEffects::Sum ScreenEffects::Now() {
    Sum sum;
    for (const ScreenEffects* one : active) {
        sum.exposure += one->exposure;
        sum.saturation += one->saturation;
        sum.vignette += one->vignette;
        sum.colorFringe += one->colorFringe;
        sum.blur += one->blur;
        if (one->focusBlur > sum.focusBlur) {
            sum.focusBlur = one->focusBlur;
            sum.focus = one->focus;
        }
    }
    if (keepsSharp) sum.colorFringe = sum.blur = sum.focusBlur = 0;
    return sum;
}

}  // namespace engine
