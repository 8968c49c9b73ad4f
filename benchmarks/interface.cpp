// How long the interface of a frame takes, without the world behind it. Needs a display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_interface [SCENE]

#include "engine/ui/Interface.h"
#include "engine/app/Loop.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/ui/InterfaceRenderer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

using namespace engine;

namespace {

/// Median and best of many runs, in milliseconds.
template <class Work>
std::pair<double, double> Measure(Work work) {
    std::vector<double> times;
    for (int i = 0; i < 200; ++i) {
        const auto start = std::chrono::steady_clock::now();
        work();
        times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::sort(times.begin(), times.end());
    return {times[times.size() / 2], times.front()};
}

}  // namespace

int main(int count, char** words) {
    const char* scene = count > 1 ? words[1] : "interface_parts";
    Window window("Benchmark", {1280, 720});
    if (!Scenes::Load(scene)) return 1;
    for (int i = 0; i < 60; ++i) Loop::RunFrame(0.033f);

    const auto layout = Measure([] { Interface::Arrange(); });
    const auto drawing = Measure([&] {
        Renderer::interfaceTurn.Raise(window.Size());
        glFinish();
    });
    const InterfaceRenderer::Cost cost = InterfaceRenderer::LastCost();
    std::printf("interface of '%s': %zu shapes in %zu runs; layout %.2f ms (best %.2f), drawing %.1f ms (best %.1f)\n",
                scene, cost.shapes, cost.runs, layout.first, layout.second, drawing.first, drawing.second);
    Loop::Reset();
}
