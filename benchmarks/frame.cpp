// How long a whole frame takes, the copy to the window included, and how much of it is the game's logic. Needs a
// display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_frame [SCENE] [CUSTOMERS] [PRODUCTS] [FRAMES]
// Then the same with something aimed at, and with products that come and go, ten a second.

#include "engine/app/Loop.h"
#include "engine/base/log.h"
#include "engine/data/data.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/object/Transform.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <functional>

using namespace engine;

namespace {

struct Times {
    double median, best, slow;  // milliseconds; one frame in twenty is slower than `slow`
    double work, main;          // of all cores, and of the one that the game itself runs on
};

std::vector<Ref<SceneObject>> products;

void PutProduct(Transform& shelf, int place) {
    const char* series[] = {"basic", "faster", "ultra", "pro", "master", "champion", "elite", "extra"};
    const auto number = static_cast<std::size_t>(shelf.SiblingIndex() + place / 24);
    const Template* box = Template::Find(Text("goods/box_", series[number % std::size(series)]));
    SceneObject& product = Instantiate(*box, &shelf);
    product.GetTransform().SetLocalPosition(
        {place % 8 * 0.187f - 0.654f, place / 24 * 0.38f + 0.085f, 0.14f - place / 8 % 3 * 0.141f});
    products.push_back(&product);
}

/// Full shelves in rows, back to back, across the hall.
void PutShelves(int count) {
    SceneObject& all = CreateObject("Full shelves");
    for (int shelf = 0; count > 0; shelf++) {
        const int row = shelf / 6;
        const Vec3 place(shelf % 6 * 1.6f - 4, 0, row / 2 * 2.2f + 1.4f + row % 2 * 0.46f);
        SceneObject& furniture = Instantiate(*Template::Find("furniture/tall_shelf"), place,
                                             AngleAxis(row % 2 ? 0 : 180.0f, up), &all.GetTransform());
        for (int i = 0; i < 120 && count > 0; i++, count--) PutProduct(furniture.GetTransform(), i);
    }
}

/// People stand before the player, some near and some far.
bool Load(const std::string& scene, int customers, int goods) {
    products.clear();
    if (!Scenes::Load(scene)) return false;
    Loop::RunFrame(0.033f);
    if (goods > 0) {
        PutShelves(goods);
        SceneObject& corner = CreateObject("Sees the whole hall");
        corner.GetTransform().SetPosition({-4.7f, 1.7f, 2.8f});
        corner.GetTransform().SetEulerAngles({6, 75, 0});
        corner.AddComponent<VirtualCamera>().priority = 1000;
        Loop::RunFrame(1);
    }
    const Camera* camera = Camera::Main();
    const Template* person = Template::Find("people/person");
    for (int i = 0; camera && person && i < customers; i++) {
        const Vec3 place = camera->GetTransform().PointToWorld({i % 5 * 1.1f - 2.2f, 0, i / 5 * 1.6f + 2});
        Instantiate(*person, {place.x, 0, place.z}, AngleAxis(i * 77.0f, up));
    }
    return true;
}

Times Run(std::size_t frames, Window* window, const std::function<void(std::size_t)>& before = {}) {
    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    const auto worked = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return 1000.0 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
    };
    double all = 0, main = 0;
    int warm = 60;  // shaders are compiled and things come to rest
    while (times.size() < frames) {
        if (before) before(times.size());
        const auto start = Clock::now();
        Loop::RunFrame(0.033f);
        if (window) window->Show();
        const double time = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
        if (Renderer::LastFrame().light < 1 || --warm >= 0) continue;
        if (times.empty()) all = worked(CLOCK_PROCESS_CPUTIME_ID), main = worked(CLOCK_THREAD_CPUTIME_ID);
        times.push_back(time);
    }
    const auto count = static_cast<double>(std::max<std::size_t>(frames - 1, 1));
    all = (worked(CLOCK_PROCESS_CPUTIME_ID) - all) / count;
    main = (worked(CLOCK_THREAD_CPUTIME_ID) - main) / count;
    std::sort(times.begin(), times.end());
    return {times[frames / 2], times.front(), times[frames * 19 / 20], all, main};
}

void Print(const char* what, const Times& times) {
    std::printf(
        "%-24s median %.1f ms, best %.1f ms, one in twenty over %.1f ms; work %.0f ms, %.1f of it on the main "
        "thread; %d triangles in %d calls\n",
        what, times.median, times.best, times.slow, times.work, times.main, Renderer::LastFrame().triangles,
        Renderer::LastFrame().calls);
    std::fflush(stdout);
}

/// The nearest one before the eyes.
Model* Aimed() {
    const Transform& eye = Camera::Main()->GetTransform();
    Model* best = nullptr;
    float least = 1e9f;
    for (const Ref<SceneObject>& product : products) {
        const Vec3 place = eye.PointToLocal(product->GetTransform().Position());
        const float distance = glm::length(place) + 3 * glm::length(Vec2(place));
        if (place.z < 0.5f || distance > least) continue;
        least = distance;
        best = product->GetComponent<Model>();
    }
    return best;
}

}  // namespace

int main(int count, char** words) {
    const auto number = [&](int place, int otherwise) { return count > place ? std::atoi(words[place]) : otherwise; };
    const std::string scene = count > 1 ? words[1] : "shop";
    const int customers = number(2, 20), goods = number(3, 4000);
    const auto frames = static_cast<std::size_t>(std::max(number(4, 200), 1));
    if (!Load(scene, customers, goods)) return 1;
    std::printf("'%s' with %d customers and %d products\n", scene.c_str(), customers, goods);
    const Times logic = Run(frames, nullptr);
    std::printf("%-24s median %.2f ms, one in twenty over %.2f ms\n", "logic alone", logic.median, logic.slow);
    Loop::Reset();

    Window window("Benchmark", {1280, 720});
    if (!Load(scene, customers, goods)) return 1;
    Print("frame", Run(frames, &window));
    if (Model* aimed = goods > 0 ? Aimed() : nullptr) {
        aimed->SetOutline(Color(), 4);
        Print("one product aimed at", Run(frames, &window));
        aimed->SetOutline(Color(), 0);
        Print("ten come or go a second", Run(frames, &window, [](std::size_t frame) {
                  if (frame % 3 != 0) return;
                  Ref<SceneObject>& product = products[frame * 7919 % products.size()];
                  product->SetActive(!product->IsActive());
              }));
    }
    Loop::Reset();
}
