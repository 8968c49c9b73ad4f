// What the light of the shop and its street costs: the first time, and after a shelf was moved.

#include "engine/graphics/Bake.h"
#include "engine/app/Loop.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Model.h"

#include <chrono>
#include <cstdio>
#include <ctime>

int main() {
    using namespace engine;
    using Clock = std::chrono::steady_clock;
    const auto since = [](Clock::time_point start) {
        return std::chrono::duration<double>(Clock::now() - start).count();
    };
    const auto start = Clock::now();
    Scenes::Load("shop");
    Bake bake;
    std::size_t triangles[2] = {}, corners = 0;
    int shelf = -1;
    Mat4 place{1};
    for (const Model* model : World::Get().FindAll<Model>()) {
        if (model->Shape().empty()) continue;
        place = model->GetTransform().ToWorld();
        const int number = bake.Add(model->Shape(), place);
        if (model->Name() == "Shelf 1") shelf = number;
        for (const Detail detail : {Detail::Far, Detail::Near}) {
            const auto mesh = Shapes::Get(model->Shape(), detail);
            triangles[detail == Detail::Near] += mesh->TriangleCount();
            corners += mesh->vertices.size();
        }
    }
    std::vector<BakeLamp> lamps;
    for (const LampLight* lamp : LampLight::All())
        lamps.push_back({lamp->GetTransform().PointToWorld(lamp->bulb), lamp->color});
    bake.SetLamps(std::move(lamps));
    bake.SetRooms({{{-10, 0, 0}, {17, 3.3f, 14}}});
    const double built = since(start);
    struct Spent {
        double seconds, ofAllCores;
    };
    const auto work = [&] {
        const auto begun = Clock::now();
        const std::clock_t worked = std::clock();
        bake.Start();
        bake.Wait();
        return Spent{since(begun), static_cast<double>(std::clock() - worked) / CLOCKS_PER_SEC};
    };
    const Spent all = work();
    bake.Move(shelf, Compose({0, 0, 5}, noTurn, Vec3(1)));
    const Spent moved = work();
    std::printf(
        "bake: %zu corners of %zu near and %zu far triangles take %.2f s (%.1f s of all cores), after moving a shelf "
        "%.2f s (%.1f s); building the shapes %.2f s\n",
        corners, triangles[1], triangles[0], all.seconds, all.ofAllCores, moved.seconds, moved.ofAllCores, built);
    Loop::Reset();
}
