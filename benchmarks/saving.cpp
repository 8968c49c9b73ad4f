// Saving the shop with 3,000 pieces of furniture and boxes in it and 50 painted cars: no frame may take long enough to
// be felt.
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/app/Loop.h"
#include "engine/data/describe.h"
#include "engine/storage/storage.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

using namespace engine;

namespace {

/// What a shelf board remembers.
class Board : public Component, public core::ISaveableComponent {
public:
    int product = 1001, count = 12;
    bool offSale = false;
    std::vector<float> places = std::vector<float>(12, 0.25f);

    SaveList SaveMembers() override { return {product, count, offSale, places}; }
    void LoadMembers(const SaveList& members) override { members.Read(product, count, offSale, places); }

    BOOST_DESCRIBE_CLASS(Board, (Component), (), (), ())
};
REGISTER_COMPONENT(Board)

/// What this thread has worked, in milliseconds: other programs on a busy machine don't count.
double Worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double Frame() {
    const double start = Worked();
    Loop::RunFrame(1 / 60.0f);
    return Worked() - start;
}

/// Each becomes half a megabyte of text: noise, which a PNG can't make smaller, on a part of it.
void PaintCars(int count) {
    auto painting = std::make_shared<Picture>(1024, 1024, Color::Hex(0x3366CC));
    std::uint32_t noise = 1;
    for (std::size_t i = 0; i < painting->pixels.size() / 12; i++)
        if (i % 4 < 3) painting->pixels[i] = std::uint8_t((noise = noise * 1664525 + 1013904223) >> 24);
    const SharedText saved = core::ToSavedPicture(painting);
    auto& cars = core::PlayerDatabase::Instance()->carPaintsSaveData;
    for (int car = 0; car < count; ++car) cars.GetCarPaintData(10000 + car).carPaintSaveData.base64 = saved;
}

}  // namespace

int main() {
    SetUserFolder(TemporaryFolder() / "user");
    if (!Scenes::Load("shop")) return 1;
    SceneObject& shelf = CreateObject("Shelf");
    shelf.AddComponent<core::SaveableObject>();
    for (int i = 0; i < 3; ++i) CreateObject("Board", &shelf.GetTransform()).AddComponent<Board>();
    for (int i = 1; i < 3000; ++i) Instantiate(shelf);
    for (int i = 0; i < 100; ++i) Frame();
    PaintCars(50);

    const int saves = 5;
    double longest = 0, usual = 0;
    for (int i = 0; i < 100; ++i) usual = std::max(usual, Frame());
    for (int i = 0; i < saves; ++i) {
        core::LevelManager::Instance()->SaveGame();
        do longest = std::max(longest, Frame());
        while (core::LevelManager::Instance()->IsSaving());
    }
    Background::Finish();
    std::printf(
        "saving 3,000 objects and 50 painted cars %d times: longest frame %.1f ms (budget 20), %.1f without saving; "
        "%.1f MB a save\n",
        saves, longest, usual,
        static_cast<double>(std::filesystem::file_size(core::SaveLoadManager::GetSavePath() / "Save 9.sav")) / 1e6);
    Loop::Reset();
}
