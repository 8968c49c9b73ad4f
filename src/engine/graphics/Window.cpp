#include "engine/graphics/Window.h"

#include "engine/base/log.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <string_view>
#include <thread>
#include <utility>

namespace engine {
namespace {

Window* open = nullptr;

double SecondsNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

/// In the middle of what the desktop's bars leave free, and no larger than that, with the window's title above it.
SDL_Rect PlaceOnDesktop(SDL_Window* window, Int2 size) {
    constexpr int title = 48;
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(std::max(SDL_GetWindowDisplayIndex(window), 0), &room) != 0)
        return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y};
    room.y += title;
    room.h -= title;
    const Vec2 share = Vec2(room.w, room.h) / Vec2(size);
    const Int2 fitting = Vec2(size) * std::min({1.0f, share.x, share.y});
    return {room.x + (room.w - fitting.x) / 2, room.y + (room.h - fitting.y) / 2, fitting.x, fitting.y};
}

/// The player dragged an edge: that size is now the wanted one.
void TakeSize(Int2 size) {
    GraphicsSettings settings = GraphicsSettings::Current();
    if (settings.windowMode != WindowMode::Windowed) return;
    settings.resolution = size;
    GraphicsSettings::Apply(settings);
}

}  // namespace

Window* Window::Get() { return open; }

Window::Window(const std::string& title, Int2 size) {
    if (open) throw std::logic_error("there is a window already");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // closeWanted comes in its place
    const bool found = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    // Where there is no display, SDL would draw for nobody, which only tests ask for.
    const std::string_view driver = found ? SDL_GetCurrentVideoDriver() : "";
    if (!found || ((driver == "offscreen" || driver == "dummy") && !std::getenv("SDL_VIDEODRIVER"))) {
        if (found) SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("The game found no display to open its window on. Start it from a desktop.");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the world has a depth of its own
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) {
        const std::string reason = SDL_GetError();
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error(Text("The game needs OpenGL 3.3, which this display doesn't offer (", reason, ")."));
    }
    open = this;
    const auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    processorDraws = renderer && std::string_view(renderer).find("llvmpipe") != std::string_view::npos;
    SetVerticalSync(false);
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);  // where that fails, keyboard and mouse do
}

Window::~Window() {
    Renderer::ForgetCard();
    open = nullptr;
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Int2 Window::Size() const {
    Int2 size{0};
    SDL_GL_GetDrawableSize(window, &size.x, &size.y);
    return size;
}

void Window::SetMode(WindowMode newMode, Int2 size, int refreshRate) {
    ShowNow();
    Int2 now{0};
    SDL_GetWindowSize(window, &now.x, &now.y);
    if (newMode == WindowMode::Windowed && mode == newMode && size == now) return;
    if (newMode == WindowMode::FullScreen) {
        const SDL_DisplayMode wanted{0, size.x, size.y, refreshRate, nullptr};
        SDL_DisplayMode nearest;
        if (SDL_GetClosestDisplayMode(std::max(SDL_GetWindowDisplayIndex(window), 0), &wanted, &nearest))
            SDL_SetWindowDisplayMode(window, &nearest);
    }
    if (newMode == WindowMode::Borderless) {
        // Where no window manager does it, filling the display takes this.
        SDL_Rect display;
        if (SDL_GetDisplayBounds(std::max(SDL_GetWindowDisplayIndex(window), 0), &display) == 0) {
            SDL_SetWindowPosition(window, display.x, display.y);
            SDL_SetWindowSize(window, display.w, display.h);
        }
    }
    constexpr std::uint32_t flags[] = {0, SDL_WINDOW_FULLSCREEN, SDL_WINDOW_FULLSCREEN_DESKTOP};
    if (SDL_SetWindowFullscreen(window, flags[static_cast<int>(newMode)]) != 0) {
        LogWarning("The window mode can't be changed: ", SDL_GetError());
        return;
    }
    if (newMode == WindowMode::Windowed) {
        const SDL_Rect place = PlaceOnDesktop(window, size);
        SDL_SetWindowSize(window, place.w, place.h);
        SDL_SetWindowPosition(window, place.x, place.y);
    }
    mode = newMode;
}

std::vector<Window::DisplayMode> Window::DisplayModes() {
    std::vector<DisplayMode> modes;
    const int display = open ? std::max(SDL_GetWindowDisplayIndex(open->window), 0) : 0;
    const int count = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GetNumDisplayModes(display) : 0;
    for (int i = 0; i < count; i++) {
        SDL_DisplayMode found;
        if (SDL_GetDisplayMode(display, i, &found) != 0) continue;
        const DisplayMode one{{found.w, found.h}, found.refresh_rate};
        const bool known = std::any_of(modes.begin(), modes.end(), [&](const DisplayMode& m) {
            return m.size == one.size && m.refreshRate == one.refreshRate;
        });
        if (!known) modes.push_back(one);
    }
    return modes;
}

Window::DisplayMode Window::Desktop() {
    SDL_DisplayMode found;
    if (!open || SDL_GetDesktopDisplayMode(std::max(SDL_GetWindowDisplayIndex(open->window), 0), &found) != 0)
        return {Int2(0), 0};
    return {{found.w, found.h}, found.refresh_rate};
}

void Window::SetVerticalSync(bool on) {
    displayCap = 0;
    if (SDL_GL_SetSwapInterval(on ? 1 : 0) == 0 || !on) return;
    LogWarning("This display offers no vertical sync: ", SDL_GetError());
    displayCap = std::max(Desktop().refreshRate, 60);  // some displays don't tell, and remote desktops may say 10
}

bool Window::HandleEvents() {
    SDL_Event event;
    bool goOn = true;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) goOn = false;  // the desktop's session ends, or a terminal stops the program
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE) {
            if (closeWanted.HasListeners()) closeWanted.Raise();
            else goOn = false;
        }
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_RESIZED &&
            event.window.windowID == SDL_GetWindowID(window))
            TakeSize({event.window.data1, event.window.data2});
        Input::Handle(event);
    }
    return goOn;
}

void Window::ShowNow() {
    if (std::exchange(isWaiting, false)) SDL_GL_SwapWindow(window);
}

void Window::Show() {
    isWaiting = true;
    // What loads a scene keeps this core busy for long, and the cover has to be seen meanwhile.
    if (processorDraws && frameCap == 0 && !Renderer::awaitsScene) glFlush();
    else ShowNow();
    const int cap = frameCap == 0 || (displayCap > 0 && displayCap < frameCap) ? displayCap : frameCap;
    if (cap > 0) {
        const double due = lastShown + 1.0 / cap, now = SecondsNow();
        if (due > now) std::this_thread::sleep_for(std::chrono::duration<double>(due - now));
        lastShown = std::max(due, now - 1.0 / cap);
    }
}

HiddenContext::HiddenContext() {
    SDL_Window* const current = SDL_GL_GetCurrentWindow();
    const SDL_GLContext before = SDL_GL_GetCurrentContext();
    window = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    SDL_GL_MakeCurrent(current, before);
}

HiddenContext::~HiddenContext() {
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
}

HiddenContext::Use::Use(const HiddenContext& context) {
    if (!context.context || SDL_GL_MakeCurrent(context.window, context.context) != 0)
        throw std::runtime_error(Text("no second OpenGL context: ", SDL_GetError()));
}

HiddenContext::Use::~Use() {
    SDL_GL_MakeCurrent(nullptr, nullptr);
    SDL_TLSCleanup();  // what SDL has noted for this thread
}

}  // namespace engine
