// How long one waits, the first time and the second, until the title can be seen, and from "New Game" until the shop
// can. Needs a display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_starting
// With FOLDER it plays on with what lies there; otherwise with an empty user folder.

#include "engine/app/Loop.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/Window.h"
#include "engine/object/object.h"
#include "engine/sound/SoundBank.h"
#include "engine/storage/UserFiles.h"
#include "engine/ui/Group.h"
#include "screens/MainMenuUI.h"

#include <chrono>
#include <cstdio>
#include <ctime>

using namespace engine;

namespace {

using Clock = std::chrono::steady_clock;
double Since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

Clock::time_point last = Clock::now();

void RunFrame(Window& window) {
    const auto now = Clock::now();
    Loop::RunFrame(std::chrono::duration<float>(now - last).count());
    last = now;
    window.Show();
}

/// What the main thread has worked so far, in seconds: on a busy machine go by this.
double Worked() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

float Cover() {
    for (const Group* group : World::Get().FindAll<Group>())
        if (group->Object().Name() == "Black") return group->Object().IsActive() ? group->Alpha() : 0;
    return 0;
}

void Start(const char* which, Window& window) {
    const std::clock_t before = std::clock();
    auto start = last = Clock::now();
    double worked = Worked();
    Scenes::Load("menu");
    RunFrame(window);
    std::printf("%s: title %.2f s (%.2f s of work)", which, Since(start), Worked() - worked);
    for (const auto shown = Clock::now(); Since(shown) < 2;) RunFrame(window);  // one looks at it

    start = Clock::now();
    worked = Worked();
    World::Get().FindFirst<screens::MainMenuUI>()->StartGame();
    while (Scenes::Active() != "shop") RunFrame(window);
    const double entered = Since(start);
    while (Cover() > 0.95f) RunFrame(window);
    std::printf(
        "; from \"New Game\" to the shop %.2f s (%.2f s of work), %.2f s of it before it is built; %.1f s of all "
        "cores\n",
        Since(start), Worked() - worked, entered, static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC);
    std::fflush(stdout);
    Loop::Reset();
}

}  // namespace

int main(int count, char** words) {
    const auto folder =
        count > 1 ? std::filesystem::path(words[1])
                  : std::filesystem::temp_directory_path() / ("starting-" + std::to_string(std::time(nullptr)));
    SetUserFolder(std::filesystem::absolute(folder));
    Window window("Benchmark", {1280, 720});
    SoundBank::Start();  // as in the game, sounds are made meanwhile
    Start("first time", window);
    Start("second time", window);
    if (count <= 1) std::filesystem::remove_all(folder);
}
