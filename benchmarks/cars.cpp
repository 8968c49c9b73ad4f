// How long the toy cars take to read, build and print.

#include "cars/CarBuilder.h"
#include "cars/ToyCars.h"
#include "engine/graphics/Image.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace engine;
using namespace cars;

namespace {

template <class Work>
double Milliseconds(const Work& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

int main() {
    const double reading = Milliseconds([] { ToyCars::All(); });
    const double far = Milliseconds([] {
        for (const ToyCar& car : ToyCars::All()) BuildCar(car.plan, Detail::Far);
    });
    const double near = Milliseconds([] {
        for (const ToyCar& car : ToyCars::All()) BuildCar(car.plan, Detail::Near);
    });
    double slowest = 0;
    for (const ToyCar& car : ToyCars::All())
        slowest = std::max(slowest, Milliseconds([&] { BuildCar(car.plan, Detail::Hand); }));
    const double packs = Milliseconds([] { Image::Get("packs:wall/0"); });
    const double boxes = Milliseconds([] { Image::Get("packs:boxes"); });
    std::printf(
        "toy cars: file %.1f ms, all %zu far %.0f ms, near %.0f ms, one for the hand up to %.1f ms; prints of "
        "packs on the wall %.0f ms, of all boxes %.0f ms\n",
        reading, ToyCars::All().size(), far, near, slowest, packs, boxes);
}
