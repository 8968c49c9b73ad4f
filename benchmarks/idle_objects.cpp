// What 5,000 objects cost that do nothing but exist.
#include "engine/app/Loop.h"
#include "engine/data/describe.h"
#include "engine/object/World.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace engine;

namespace {

class Ornament : public Component {
public:
    int worth = 1;
    BOOST_DESCRIBE_CLASS(Ornament, (Component), (worth), (), ())
};
REGISTER_COMPONENT(Ornament)

double Milliseconds(auto work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

int main() {
    SceneObject& pattern = CreateObject("Shelf");
    pattern.AddComponent<Ornament>();
    for (int i = 0; i < 4; ++i) CreateObject("Board", &pattern.GetTransform()).AddComponent<Ornament>();
    const double copying = Milliseconds([&] {
        for (int i = 0; i < 999; ++i) Instantiate(pattern);
    });
    Loop::RunFrame(0.016f);
    std::vector<double> frames;
    for (int i = 0; i < 200; ++i) frames.push_back(Milliseconds([] { Loop::RunFrame(0.016f); }));
    std::nth_element(frames.begin(), frames.begin() + 100, frames.end());
    std::printf("5,000 idle objects: %.4f ms a frame (budget 0.1); copying them %.1f ms\n", frames[100], copying);
}
