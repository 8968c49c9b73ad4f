/*
 * Advances the game and real clocks by a clamped frame time and hands out the game time owed to
 * fixed steps.
 */
#include "engine/time/Time.h"

#include <algorithm>

namespace engine {

void Time::Advance(float realSeconds) {
    realDelta = std::clamp(realSeconds, 0.0f, longest);
    delta = realDelta * scale;
    now += delta;
    realNow += realDelta;
    owed += delta;
    ++frame;
}

int Time::DueSteps() {
    // With 0.05 owed, two steps are due and 0.01 stays; the small addition rescues a step that
    // rounding left just short.
    const int due = static_cast<int>(owed / step + 1e-4);
    owed = std::max(owed - due * static_cast<double>(step), 0.0);
    return due;
}

float Time::StepShare() { return static_cast<float>(std::clamp(owed / step, 0.0, 1.0)); }

void Time::Reset() {
    delta = realDelta = 0;
    now = realNow = owed = 0;
    scale = 1;
    frame = 0;
}

}  // namespace engine
