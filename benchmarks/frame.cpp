// How long a whole frame takes, the copy to the window included, and how much of it is the game's logic. Needs a
// display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_frame [SCENE] [CUSTOMERS] [FRAMES]

#include "engine/app/Loop.h"
#include "engine/base/log.h"
#include "engine/data/data.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/object/Transform.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>

using namespace engine;

namespace {

struct Times {
    double median, best, slow;  // milliseconds; one frame in twenty is slower than `slow`
    double work;                // of all cores
};

/// People stand before the player, some near and some far.
bool Load(const std::string& scene, int customers) {
    if (!Scenes::Load(scene)) return false;
    Loop::RunFrame(0.033f);
    const Camera* camera = Camera::Main();
    const Template* person = Template::Find("people/person");
    for (int i = 0; camera && person && i < customers; i++) {
        const Vec3 place = camera->GetTransform().PointToWorld({i % 5 * 1.7f - 3.4f, 0, i / 5 * 1.8f + 3});
        Instantiate(*person, {place.x, 0, place.z}, AngleAxis(i * 77.0f, up));
    }
    return true;
}

Times Run(std::size_t frames, Window* window) {
    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    std::clock_t worked = 0;
    int warm = 60;  // shaders are compiled and things come to rest
    while (times.size() < frames) {
        const auto start = Clock::now();
        Loop::RunFrame(0.033f);
        if (window) window->Show();
        const double time = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
        if (Renderer::LastFrame().light < 1 || --warm >= 0) continue;
        if (times.empty()) worked = std::clock();
        times.push_back(time);
    }
    const double work = 1000.0 * static_cast<double>(std::clock() - worked) / CLOCKS_PER_SEC;
    std::sort(times.begin(), times.end());
    return {times[frames / 2], times.front(), times[frames * 19 / 20], work / static_cast<double>(frames)};
}

}  // namespace

int main(int count, char** words) {
    const std::string scene = count > 1 ? words[1] : "shop";
    const int customers = count > 2 ? std::atoi(words[2]) : 20, frames = count > 3 ? std::atoi(words[3]) : 200;
    if (frames < 1 || !Load(scene, customers)) return 1;
    const Times logic = Run(static_cast<std::size_t>(frames), nullptr);
    Loop::Reset();

    Window window("Benchmark", {1280, 720});
    if (!Load(scene, customers)) return 1;
    const Times all = Run(static_cast<std::size_t>(frames), &window);
    std::printf(
        "frame of '%s' with %d customers: median %.1f ms, best %.1f ms, one in twenty over %.1f ms, %.0f ms of all "
        "cores; %d triangles in %d calls; logic alone %.2f ms, one in twenty over %.2f ms\n",
        scene.c_str(), customers, all.median, all.best, all.slow, all.work, Renderer::LastFrame().triangles,
        Renderer::LastFrame().calls, logic.median, logic.slow);
    Loop::Reset();
}
