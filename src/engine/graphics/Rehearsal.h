#pragma once
// Inside the renderer: every shader is tried out before something on the screen needs it.

#include "engine/graphics/Surfaces.h"
#include "engine/graphics/Window.h"
#include "engine/graphics/finishShader.h"

#include <atomic>
#include <thread>
#include <vector>

namespace engine {

/// The first triangle of a new kind takes long: machines without a graphics card build a program for it, 0.1 s the
/// first time ever and a few ms when they find it on the disk. So a thread with an OpenGL context of its own draws one
/// of each kind and leaves the programs on the disk, and the renderer does the same after it, one kind in each frame.
class Rehearsal {
public:
    Rehearsal();
    ~Rehearsal();
    Rehearsal(const Rehearsal&) = delete;

    /// Draws the next kind with these shaders, if there is one and the thread is past it.
    void Step(SurfaceShaders& shaders);

    /// Those that work on the whole picture. The thread begins with them.
    struct ScreenShader {
        std::string_view fragment, defines;
        bool toWindow;
    };
    static constexpr ScreenShader screenShaders[] = {
        {outlineFragment, "", false}, {softenFragment, "", false}, {finishFragment, "SMOOTH EFFECTS", true}};
    bool KnowsScreenShaders() const { return ready > 0; }

private:
    class Stage;
    void RunAhead();

    std::unique_ptr<Stage> stage;  // of the renderer, while it is at it
    std::size_t next = 0;
    int slowSteps = 0;
    std::atomic<std::size_t> ready = 0;
    std::atomic<bool> ended = false, isAheadDone = false;
    std::atomic<ShadowKind> shadows = GraphicsSettings::Current().shadows;  // for the thread, which can't ask
    HiddenContext context;
    std::thread ahead;
};

}  // namespace engine
