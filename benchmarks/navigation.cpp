// The shop on its busiest day: 60 walkers who each look for a new way 20 times a second, in a hall full of furniture in
// a town of 150 by 150 m.

#include "engine/navigation/navigation.h"
#include "engine/app/Loop.h"
#include "engine/object/World.h"
#include "engine/physics/physics.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <random>

using namespace engine;

namespace {

std::mt19937 chance(1);
float Between(float low, float high) { return std::uniform_real_distribution(low, high)(chance); }

SceneObject& Block(Vec3 center, Vec3 size) {
    SceneObject& object = World::Get().CreateInactive("Block");
    object.GetTransform().SetPosition(center);
    object.AddComponent<BoxCollider>().SetSize(size);
    object.SetActive(true);
    return object;
}

using Clock = std::chrono::steady_clock;
double Milliseconds(Clock::time_point since) {
    return std::chrono::duration<double, std::milli>(Clock::now() - since).count();
}

}  // namespace

int main() {
    Block({0, -0.5f, 0}, {150, 1, 150});
    for (int i = 0; i < 80; ++i) {  // houses, with streets between them
        const Vec3 place{static_cast<float>(i % 9 - 4) * 16, 4, static_cast<float>(i / 9 - 4) * 16};
        if (glm::length(place) > 20) Block(place, {10, 8, 10});
    }
    for (int i = 0; i < 1500; ++i) Block({Between(-70, 70), 0.5f, Between(-70, 70)}, {0.2f, 1, 0.2f});
    std::vector<SceneObject*> shelves;
    for (int i = 0; i < 100; ++i) {
        shelves.push_back(&Block({Between(-12, 12), 1, Between(-12, 12)}, {2, 2, 0.5f}));
        shelves.back()->AddComponent<NavObstacle>();
    }
    NavGround& ground = CreateObject("Ground").AddComponent<NavGround>();
    Loop::RunFrame(0.02f);
    auto start = Clock::now();
    ground.Build();
    Navigation::CanReach({0, 0, 0}, {5, 0, 5});
    const double built = Milliseconds(start);

    std::vector<NavAgent*> walkers;
    for (int i = 0; i < 60; ++i) {
        walkers.push_back(&CreateObject("Walker").AddComponent<NavAgent>());
        while (!walkers.back()->Warp({Between(-12, 12), 0, Between(-12, 12)})) {}
    }
    int paths = 0, complete = 0;
    start = Clock::now();
    const int frames = 600;
    for (int frame = 0; frame < frames; ++frame) {
        for (std::size_t i = 0; i < walkers.size(); ++i)
            if ((static_cast<std::size_t>(frame) + i) % 3 == 0) {  // 20 times a second at 60 frames
                const float turn = static_cast<float>(i + static_cast<std::size_t>(frame) / 300);
                ++paths;
                complete += walkers[i]->SetDestination({12 * std::sin(turn), 0, 12 * std::cos(turn)});
            }
        Loop::RunFrame(1 / 60.0f);
    }
    const double each = Milliseconds(start) / frames;
    start = Clock::now();
    for (int i = 0; i < 100; ++i) {
        shelves[static_cast<std::size_t>(i)]->GetTransform().Translate({0.5f, 0, 0}, true);
        Navigation::CanReach({0, 0, 0}, {5, 0, 5});
    }
    std::printf(
        "navigation: 60 walkers with 20 paths a second each take %.2f ms a frame (%d%% led all the way); moving a "
        "shelf "
        "%.2f ms, measuring the town %.0f ms\n",
        each, 100 * complete / paths, Milliseconds(start) / 100, built);
    Loop::Reset();
}
