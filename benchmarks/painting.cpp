// How long a frame takes while a toy car is painted, beside one in which the brush rests. Needs a display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_painting [FRAMES]

#include "engine/app/Loop.h"
#include "engine/data/data.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "player/Player.h"
#include "workshop/CustomizationManager.h"
#include "workshop/PaintWorkbench.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>

using namespace engine;

namespace {

void RunFor(float seconds, Window& window) {
    for (float time = 0; time < seconds || Renderer::LastFrame().light < 1; time += 0.033f) {
        Loop::RunFrame(0.033f);
        window.Show();
    }
}

/// The pointer goes to and fro over the car.
void Print(const char* what, int frames, Window& window, Vec2 middle) {
    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    const std::clock_t before = std::clock();
    for (int i = 0; i < frames; i++) {
        const auto turn = static_cast<float>(i) * 0.2f;
        Input::MovePointerTo(middle + Vec2(120 * std::sin(turn), 25 * std::sin(turn * 0.3f)));
        const auto start = Clock::now();
        Loop::RunFrame(0.033f);
        window.Show();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
    const double work = 1000.0 * static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC / frames;
    std::sort(times.begin(), times.end());
    std::printf("%-9s median %.1f ms, one in twenty over %.1f ms; %.0f ms of all cores\n", what,
                times[times.size() / 2], times[times.size() * 19 / 20], work);
}

}  // namespace

int main(int count, char** words) {
    const int frames = count > 1 ? std::max(std::atoi(words[1]), 1) : 200;
    Window window("Benchmark", {1280, 720});
    if (!Scenes::Load("shop")) return 1;
    auto& bench =
        Instantiate(*Template::Find("furniture/paint_bench"), {0.6f, 0, 5.5f}, noTurn).Need<workshop::PaintWorkbench>();
    RunFor(1, window);
    bench.OnInteract(*player::Player::LocalPlayer());
    bench.StartCarPaint();
    RunFor(2, window);
    const Model& car = workshop::CustomizationManager::Instance()->paintable->Need<Model>();
    const Vec2 middle(Camera::Main()->WorldToScreen(car.WorldBounds().Center()));
    Print("resting", frames, window, middle);
    Input::Press(Key::Mouse0);
    Print("painting", frames, window, middle);
    Input::Release(Key::Mouse0);
    Loop::Reset();
}
