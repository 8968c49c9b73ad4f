// What a frame costs with 1,000 running tweens.

#include "engine/app/Loop.h"
#include "engine/object/object.h"
#include "engine/time/Tween.h"

#include <chrono>
#include <cstdio>

int main() {
    using namespace engine;
    constexpr int count = 1000, frames = 1000;
    for (int i = 0; i < count; ++i) {
        Transform& t = CreateObject("Card").GetTransform();
        if (i % 2) Tween::Move(t, {1, 2, 3}, 1).SetLoops(-1, TweenLoop::BackAndForth);
        else Tween::Turn(t, Vec3(0, 170, 0), 1).SetEase(Ease::InOutSine).SetLoops(-1);
    }
    Loop::RunFrame(0.02f);
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < frames; ++i) Loop::RunFrame(0.02f);
    const std::chrono::duration<double, std::milli> spent = std::chrono::steady_clock::now() - start;
    std::printf("tweens: %d running take %.3f ms a frame\n", count, spent.count() / frames);
    Loop::Reset();
}
