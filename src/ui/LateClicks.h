#pragma once

#include "engine/input/Input.h"
#include "engine/time/Time.h"

namespace ui {

/// Who answers a question often clicks once or twice too much, and unhurriedly, on what lies below the answer. Buttons
/// there that do what can't be taken back ask here first.
class LateClicks {
public:
    static void Answered() {
        if (!engine::Input::WentUp(engine::Key::Mouse0)) return;  // by a key
        at = engine::Input::PointerWhenDown(engine::Key::Mouse0);
        last = engine::Time::realNow;
    }
    /// Whether this click only follows on the answer, at the same place. Then the next one may, too.
    static bool IsOne() {
        constexpr double rest = 1.6;  // seconds from one click to the next
        constexpr float still = 6;    // pixels
        const double now = engine::Time::realNow;
        const bool isOne = now >= last && now < last + rest &&
                           glm::distance(engine::Input::PointerWhenDown(engine::Key::Mouse0), at) < still;
        if (isOne) last = now;
        return isOne;
    }

private:
    static inline engine::Vec2 at{0};
    static inline double last = -1e9;  // real time
};

}  // namespace ui
