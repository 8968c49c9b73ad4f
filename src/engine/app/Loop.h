#pragma once

namespace engine {

/// One frame, in the order that everything relies on: input, fixed steps, EachFrame, tweens, routines, LateFrame,
/// destruction, drawing, end-of-frame routines. Tests call it just as the program does.
class Loop {
public:
    static void RunFrame(float realSeconds);
    /// The program ends after this frame.
    static void End() { ended = true; }
    static inline bool ended = false;
    /// Empties the world and everything that runs in it. For the end of the program, and between tests.
    static void Reset();
};

}  // namespace engine
