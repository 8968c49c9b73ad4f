// How long a whole frame takes, the copy to the window included. Needs a display:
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

int main(int count, char** words) {
    const std::string scene = count > 1 ? words[1] : "shop";
    const int customers = count > 2 ? std::atoi(words[2]) : 20, frames = count > 3 ? std::atoi(words[3]) : 200;
    Window window("Benchmark", {1280, 720});
    if (frames < 1 || !Scenes::Load(scene)) return 1;

    // They stand before the player, some near and some far.
    Loop::RunFrame(0.033f);
    const Camera* camera = Camera::Main();
    const Transform* eye = camera ? &camera->GetTransform() : nullptr;
    if (const Template* person = Template::Find("people/person"); person && eye)
        for (int i = 0; i < customers; i++) {
            const Vec3 place = eye->PointToWorld({i % 5 * 1.7f - 3.4f, 0, i / 5 * 1.8f + 3});
            Instantiate(*person, {place.x, 0, place.z}, AngleAxis(i * 77.0f, up));
        }

    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    std::clock_t worked = 0;  // by all cores
    int warm = 60;            // shaders are compiled and things come to rest
    while (static_cast<int>(times.size()) < frames) {
        const auto start = Clock::now();
        Loop::RunFrame(0.033f);
        window.Show();
        const double time = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
        if (Renderer::LastFrame().light < 1 || --warm >= 0) continue;
        if (times.empty()) worked = std::clock();
        times.push_back(time);
    }
    const double work = 1000.0 * static_cast<double>(std::clock() - worked) / CLOCKS_PER_SEC / frames;
    std::sort(times.begin(), times.end());
    std::printf(
        "frame of '%s' with %d customers: median %.1f ms, best %.1f ms, one in twenty over %.1f ms, %.0f ms of all "
        "cores; %d triangles "
        "in %d calls\n",
        scene.c_str(), customers, times[times.size() / 2], times.front(), times[times.size() * 19 / 20], work,
        Renderer::LastFrame().triangles, Renderer::LastFrame().calls);
    Loop::Reset();
}
