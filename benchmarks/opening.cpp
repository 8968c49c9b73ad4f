// How long a frame takes while cards lie on the stage for opening boxes, and while a mythical one is turned. Needs a
// display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_opening

#include "collection/opening/PlayerCamChange.h"
#include "collection/opening/ToyCarsPack.h"
#include "engine/app/Loop.h"
#include "engine/data/data.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace engine;

namespace {

void Measure(const char* what, Window& window, int frames) {
    using Clock = std::chrono::steady_clock;
    std::vector<double> times;
    for (int i = 0; i < frames; ++i) {
        const auto start = Clock::now();
        Loop::RunFrame(0.033f);
        window.Show();
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
    std::sort(times.begin(), times.end());
    std::printf("%-16s median %.1f ms, best %.1f ms, longest %.1f ms; %d triangles\n", what, times[times.size() / 2],
                times.front(), times.back(), Renderer::LastFrame().triangles);
}

}  // namespace

int main() {
    Window window("Benchmark", {1280, 720});
    if (!Scenes::Load("shop")) return 1;
    for (int i = 0; i < 60 || (Renderer::LastFrame().light < 1 && i < 3000); ++i) {
        Loop::RunFrame(0.033f);
        window.Show();
    }
    Measure("the shop", window, 60);

    collection::PlayerCamChange& stage = *collection::PlayerCamChange::Instance();
    stage.OpenBoxCamera();
    const char* cars[] = {"101", "102", "106", "103", "104"};
    std::vector<collection::ToyCarsPack*> cards;
    for (Transform* place : stage.tennisBallPoint->Children()) {
        auto& card = Instantiate(*Template::Find("cards/card"), place).Need<collection::ToyCarsPack>();
        card.SetCardPack(*Assets::Find<core::ProductScriptableObjects>(cars[cards.size()]));
        card.FlyOut(place->Position(), 0.15f);
        cards.push_back(&card);
    }
    Measure("five cards", window, 60);
    for (auto* card : cards)
        if (card != cards[2]) card->TurnOver();
    Measure("turned", window, 60);
    cards[2]->Tremble(0.7f);
    Measure("a mythical waits", window, 21);
    stage.StartCameraEffect();
    cards[2]->TurnOver();
    Measure("and is turned", window, 45);
    Loop::Reset();
}
