#pragma once
// What changes over time. Motions are tweens (Tween.h), longer courses of events are routines (Routine.h); a single
// call after a while is Tween::Call. Values that change along a line: Ease.h, Curve.h, Gradient.h, Spline.h,
// Noise.h; that follow a goal: Smooth.h; by chance: Random.h.

namespace engine {

/// The one clock of the game, in seconds. Game time stands still while `scale` is 0; real time never does.
struct Time {
    static constexpr float step = 0.02f;    // of physics and EachStep
    static constexpr float longest = 0.1f;  // a slower frame counts as this long

    static inline float delta = 0;  // game time of this frame; inside a fixed step: the step
    static inline float realDelta = 0;
    static inline double now = 0;  // game time since the program started
    static inline double realNow = 0;
    static inline float scale = 1;
    static inline long frame = 0;

    static void Advance(float realSeconds);
    /// Whether a moment of game time has come, forgiving what adding up frames loses.
    static bool Reached(double moment) { return now >= moment - 1e-5; }
    /// How many fixed steps are due in this frame; each call to it takes them off the account.
    static int DueSteps();
    /// How much of the next fixed step has already passed, 0 to 1.
    static float StepShare();
    static void Reset();

private:
    static inline double owed = 0;  // game time that no fixed step has covered yet
};

}  // namespace engine
