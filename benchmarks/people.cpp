// What sixty people cost who walk about in full view. Needs a display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_people [COUNT]

#include "engine/app/Loop.h"
#include "engine/data/Template.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Window.h"
#include "engine/object/World.h"
#include "engine/storage/Background.h"
#include "world/people/Person.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <optional>

using namespace engine;
using Clock = std::chrono::steady_clock;

namespace {

double Since(Clock::time_point start) {
    return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

/// The best of many frames in which everybody walks in a circle of their own.
double Best(const std::vector<Transform*>& walkers, Window* window) {
    double best = 1e9;
    for (int frame = 0; frame < 200; ++frame) {
        for (Transform* walker : walkers) {
            walker->Rotate({0, 1, 0});
            walker->Translate(Vec3(0, 0, 0.02f));
        }
        const auto start = Clock::now();
        Loop::RunFrame(0.02f);
        if (window) window->Show();
        best = std::min(best, Since(start));
    }
    return best;
}

}  // namespace

int main(int count, char** words) {
    const int people = count > 1 ? std::atoi(words[1]) : 60;
    world::People::Get();
    SceneObject& eye = CreateObject("Camera");
    eye.AddComponent<Camera>();
    eye.GetTransform().SetPosition({0, 2.2f, -6.5f});
    eye.GetTransform().SetEulerAngles({8, 0, 0});

    const auto start = Clock::now();
    std::vector<Transform*> walkers;
    for (int i = 0; i < people; ++i) {
        const Vec3 place(static_cast<float>(i % 10) - 4.5f, 0, static_cast<float>(i / 10) * 1.3f - 1);
        walkers.push_back(&Instantiate(*Template::Find("people/person"), place, noTurn).GetTransform());
    }
    const double building = Since(start) / people;
    world::Person::NextSeed();
    Background::Finish();
    const auto appears = Clock::now();
    walkers.push_back(&Instantiate(*Template::Find("people/person")).GetTransform());
    const double appearing = Since(appears);
    const double logic = Best(walkers, nullptr);

    Window window("Benchmark", {1280, 720});
    const double drawn = Best(walkers, &window);
    for (Transform* walker : walkers) walker->Object().SetActive(false);
    const double empty = Best({}, &window);
    std::printf(
        "%d walkers: %.2f ms a frame without drawing, %.1f ms to draw them; %.1f ms to build one, %.2f ms for "
        "who was built ahead\n",
        people, logic, drawn - empty, building, appearing);
    Loop::Reset();
}
