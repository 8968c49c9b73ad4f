#pragma once

#include "screens/tutorial/TutorialController.h"

namespace screens {

/// What the arrow of the tutorial points to. In pixels of the screen, y up.
struct TutorialGoal {
    engine::Vec2 point;
    engine::Vec2 way;                    // that the arrow looks; one long
    engine::Vec2 litLow{0}, litHigh{0};  // of a control beside which everything else is dimmed; both 0: nothing is
};

/// Finds the goal of a step: a control on the way there or, in the world, the thing itself. What lies behind walls is
/// led to on foot, from door to door.
class TutorialPathfinder {
public:
    std::optional<TutorialGoal> Find(const TutorialData& step);
    /// Whether what it is about is there at all.
    static bool HasTarget(const TutorialData& step);

private:
    engine::Vec3 Towards(engine::Vec3 goal);

    engine::Vec3 reached{0}, sought{0};  // the furthest place on the way that can be seen, and what it leads to
    double nextLook = 0;                 // real time
};

}  // namespace screens
