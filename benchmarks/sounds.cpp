// How long after the start of the program the sounds are ready.

#include "engine/sound/SoundBank.h"

#include <chrono>
#include <cstdio>
#include <thread>

int main() {
    using namespace engine;
    const auto start = std::chrono::steady_clock::now();
    const auto passed = [&] { return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count(); };
    SoundBank::Start();
    while (!SoundBank::Find("ui/press", 0)) std::this_thread::yield();
    const double menu = passed();
    while (!SoundBank::IsComplete()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    std::printf("sounds: the first after %.3f s, all after %.3f s\n", menu, passed());
    SoundBank::Stop();
}
