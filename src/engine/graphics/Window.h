#pragma once

#include "engine/base/math.h"
#include "engine/object/Event.h"

#include <boost/describe/enum.hpp>

#include <string>
#include <vector>

struct SDL_Window;

namespace engine {

enum class WindowMode { Windowed, FullScreen, Borderless };  // Borderless fills the desktop without switching its mode
BOOST_DESCRIBE_ENUM(WindowMode, Windowed, FullScreen, Borderless)

/// The window with its OpenGL context. There is at most one; without it the game runs all the same and draws nothing.
class Window {
public:
    /// The open window, or null.
    static Window* Get();

    /// Throws std::runtime_error with a sentence for the player when there is no display or no OpenGL 3.3.
    Window(const std::string& title, Int2 size);
    ~Window();
    Window(const Window&) = delete;

    /// In pixels, as the picture is drawn.
    Int2 Size() const;
    /// The refresh rate counts in full screen; 0 for the display's own.
    void SetMode(WindowMode mode, Int2 size, int refreshRate = 0);
    WindowMode Mode() const { return mode; }
    /// What the desktop's display offers in full screen, largest first.
    struct DisplayMode {
        Int2 size;
        int refreshRate;  // pictures a second
    };
    static std::vector<DisplayMode> DisplayModes();
    static DisplayMode Desktop();  // as the player keeps it; zeros when there is no display

    void SetVerticalSync(bool on);
    /// Pictures a second at most; 0 for no limit.
    void SetFrameCap(int perSecond) { frameCap = perSecond; }

    /// The player wants to close the window. Who listens decides; with nobody there the program ends.
    static inline Event<> closeWanted;
    /// Hands keys and pointer on to the input. False when the program shall end.
    bool HandleEvents();
    /// Shows what was drawn, and waits when the frame cap asks for it. Where the processor draws, its other cores
    /// finish the picture while this one goes on; it appears before the next one is drawn.
    void Show();
    /// Shows a picture that Show has left for later.
    void ShowNow();

    /// There is no graphics card: what each pixel costs is felt.
    bool ProcessorDraws() const { return processorDraws; }

    SDL_Window* Handle() const { return window; }

private:
    SDL_Window* window = nullptr;
    void* context = nullptr;
    WindowMode mode = WindowMode::Windowed;
    int frameCap = 0;
    int displayCap = 0;  // stands in for a vertical sync that the display doesn't offer
    double lastShown = 0;
    bool processorDraws = false, isWaiting = false;
};

/// A second OpenGL context that shows nothing: for one other thread, while the window is open.
class HiddenContext {
public:
    HiddenContext();
    ~HiddenContext();
    HiddenContext(const HiddenContext&) = delete;

    /// Makes it this thread's context. Throws std::runtime_error when there is none.
    class Use {
    public:
        explicit Use(const HiddenContext& context);
        ~Use();
        Use(const Use&) = delete;
    };

private:
    SDL_Window* window = nullptr;
    void* context = nullptr;
};

}  // namespace engine
