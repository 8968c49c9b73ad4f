// A shop with 4,000 products on its shelves: what they cost each frame while nobody touches them, and how long it takes
// to save and to load them.

#include "core/catalogue/ContainerManager.h"
#include "core/saves/LevelManager.h"
#include "engine/app/Loop.h"
#include "engine/storage/storage.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace engine;
using shopfloor::PlaceableInteractInfoBase;

namespace {

double Milliseconds(auto work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}
double Frame() {
    return Milliseconds([] { Loop::RunFrame(1 / 60.0f); });
}
double UsualFrame() {
    std::vector<double> frames;
    for (int i = 0; i < 300; ++i) frames.push_back(Frame());
    std::nth_element(frames.begin(), frames.begin() + 150, frames.end());
    return frames[150];
}

std::size_t CountProducts() {
    std::size_t count = 0;
    for (const auto* area : World::Get().FindAll<PlaceableInteractInfoBase>())
        count += std::size_t(area->placedProductsCount);
    return count;
}

}  // namespace

int main() {
    SetUserFolder(TemporaryFolder() / "user");
    if (!Scenes::Load("shop")) return 1;
    std::vector<PlaceableInteractInfoBase*> boards;
    for (int i = 0; i < 34; ++i) {
        SceneObject& shelf = Instantiate(*Template::Find("furniture/shop_shelf"),
                                         {6.0f + 2.1f * float(i % 5), 0, 1 + 1.2f * float(i / 5)}, noTurn);
        for (auto* board : shelf.GetComponentsInChildren<PlaceableInteractInfoBase>()) boards.push_back(board);
    }
    for (int i = 0; i < 100; ++i) Frame();
    const double before = UsualFrame();
    const auto& products = core::ContainerManager::Instance()->baseProductsScriptableObjects;
    for (std::size_t i = 0; i < boards.size(); ++i) {
        boards[i]->lastProductSpecialId = 1101 + int(i % 8);
        if (products->GetProductDataBySpecialId(boards[i]->lastProductSpecialId)->placePointType !=
            core::ProductPlacePointType::Normal)
            return 1;
        boards[i]->SpawnProducts(30);
    }
    for (int i = 0; i < 100; ++i) Frame();
    const double after = UsualFrame();
    const std::size_t count = CountProducts();

    core::LevelManager& director = *core::LevelManager::Instance();
    double longest = 0;
    for (int i = 0; i < 20; ++i) {
        director.SaveGame();
        do longest = std::max(longest, Frame());
        while (director.IsSaving());
    }
    Background::Finish();
    const double loading = Milliseconds([&] {
        director.LoadGame(director.CurrentSaveId());
        do Frame();
        while (director.IsLoading());
    });
    std::printf(
        "%zu products on shelves: %.2f ms a frame (budget 0.2) beside %.2f for the shop without them; saving holds a "
        "frame for %.1f ms at most (budget 20); loading takes %.2f s (budget 2), %zu are back\n",
        count, after - before, before, longest, loading / 1000, CountProducts());
    Loop::Reset();
}
