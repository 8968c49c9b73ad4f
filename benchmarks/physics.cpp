// A busy town: what a frame of physics costs with 3000 things that stand, 60 people who walk and crates that lie about,
// and what single questions and a step of the player cost in it.

#include "engine/physics/physics.h"
#include "engine/app/Loop.h"
#include "engine/object/World.h"

#include <chrono>
#include <cstdio>
#include <random>

using namespace engine;

namespace {

std::mt19937 chance(1);
float Between(float low, float high) { return std::uniform_real_distribution(low, high)(chance); }

SceneObject& Block(Vec3 center, Vec3 size, bool body, bool kinematic = false) {
    SceneObject& object = World::Get().CreateInactive("Block");
    object.GetTransform().SetPosition(center);
    object.GetTransform().SetEulerAngles({0, Between(0, 360), 0});
    object.AddComponent<BoxCollider>().SetSize(size);
    if (body) object.AddComponent<Rigidbody>().SetKinematic(kinematic);
    object.SetActive(true);
    return object;
}

template <class Work>
double Microseconds(int times, Work work) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i) work(i);
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() / times;
}

}  // namespace

int main() {
    Block({0, -0.5f, 0}, {200, 1, 200}, false).GetTransform().SetEulerAngles(Vec3(0));
    for (int i = 0; i < 3000; ++i) {
        const float height = Between(0.2f, 3);
        Block({Between(-50, 50), height / 2, Between(-50, 50)}, {Between(0.1f, 1.5f), height, Between(0.1f, 1.5f)},
              false);
    }
    for (int i = 0; i < 200; ++i) Block({Between(-50, 50), 4, Between(-50, 50)}, Vec3(0.4f), true);
    std::vector<Transform*> people;
    for (int i = 0; i < 60; ++i)
        people.push_back(
            &Block({Between(-50, 50), 0.9f, Between(-50, 50)}, {0.5f, 1.8f, 0.5f}, true, true).GetTransform());
    for (int i = 0; i < 50; ++i) {
        SceneObject& zone = Block({Between(-50, 50), 1, Between(-50, 50)}, Vec3(3), false);
        zone.GetComponent<Collider>()->SetTrigger(true);
    }
    SceneObject& player = CreateObject("Player");
    player.GetTransform().SetPosition({0, 4, 0});
    CapsuleMover& mover = player.AddComponent<CapsuleMover>();
    for (int i = 0; i < 500; ++i) Loop::RunFrame(0.02f);

    const double frame = Microseconds(500, [&](int) {
        for (Transform* one : people) one->Translate({0, 0, 0.02f});
        Loop::RunFrame(0.02f);
    });
    int hits = 0;
    const double ray = Microseconds(100000, [&](int i) {
        const float turn = static_cast<float>(i);
        hits += Physics::Raycast({{0, 1.6f, 0}, FromEuler({10, turn, 0}) * forward}, 2.5f).has_value();
    });
    const double sphere = Microseconds(20000, [&](int i) {
        const float turn = static_cast<float>(i);
        hits += Physics::SphereCast({{0, 1.6f, 0}, FromEuler({10, turn, 0}) * forward}, 0.15f, 2.5f).has_value();
    });
    const double step = Microseconds(20000, [&](int i) {
        mover.Move(FromEuler({0, static_cast<float>(i / 100) * 50, 0}) * Vec3(0, -0.02f, 0.04f));
    });
    std::printf(
        "physics: %.0f us a frame with 60 people among 3000 things; a ray %.2f us, a sphere %.2f us, a step of the "
        "player %.1f us\n",
        frame, ray, sphere, step);
    Loop::Reset();
    return hits > 0 ? 0 : 1;
}
