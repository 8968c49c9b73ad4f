// The longest frame of everything that is opened, turned over and scrolled on the tablet, the first time and again.
// Needs a display:
//     xvfb-run -a -s "-screen 0 1280x720x24" benchmark_tablet [PROGRAM]
// On a busy machine go by what the main thread worked.

#include "computer/ComputerUI.h"
#include "core/record/PlayerDatabase.h"
#include "engine/app/Loop.h"
#include "engine/data/data.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/storage/UserFiles.h"
#include "engine/ui/ui.h"

#include <chrono>
#include <cstdio>
#include <ctime>

using namespace engine;

namespace {

struct Cost {
    double whole = 0, main = 0, all = 0;  // milliseconds: as the clock shows them, and worked
};

double Now(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return 1000.0 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

Cost longest;

void Frame(Window& window) {
    const Cost before{Now(CLOCK_MONOTONIC), Now(CLOCK_THREAD_CPUTIME_ID), Now(CLOCK_PROCESS_CPUTIME_ID)};
    Loop::RunFrame(1.0f / 60);
    window.Show();
    const Cost one{Now(CLOCK_MONOTONIC) - before.whole, Now(CLOCK_THREAD_CPUTIME_ID) - before.main,
                   Now(CLOCK_PROCESS_CPUTIME_ID) - before.all};
    if (one.main > longest.main) longest = one;
}

void Frames(Window& window, int count) {
    while (count-- > 0) Frame(window);
}

void Tell(const std::string& what) {
    std::printf("%-44s %6.1f ms; main thread %5.1f, all cores %5.1f\n", what.c_str(), longest.whole, longest.main,
                longest.all);
    std::fflush(stdout);
    longest = {};
}

void Click(Window& window, const Element& element) {
    Input::MovePointerTo(element.ScreenCenter());
    Frame(window);
    Input::Press(Key::Mouse0);
    Frame(window);
    Input::Release(Key::Mouse0);
    Frames(window, 14);
    Input::MovePointerTo({640, 360});
}

void Press(Window& window, Key key) {
    Input::Press(key);
    Frame(window);
    Input::Release(key);
    Frames(window, 14);
}

void Scroll(Window& window, int notches) {
    Input::MovePointerTo({500, 300});
    for (int i = 0; i < std::abs(notches); ++i) {
        Input::TurnWheel({0, notches > 0 ? -1 : 1});
        Frames(window, 2);
    }
    Frames(window, 6);
}

void Visit(Window& window, const std::string& program, const char* time) {
    auto* screen = World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>(true);
    const auto& programs = screen->tabsData;
    const auto place = std::ranges::find(programs, program, &computer::ComputerDesktop::desktopName);
    Transform* buttons = screen->GetTransform().Find("Desktop/Programs");
    Transform* button = buttons->Children()[static_cast<std::size_t>(place - programs.begin())];
    Click(window, button->Object().GetComponentInChildren<Button>()->Need<Element>());
    Tell(program + time);
    Scroll(window, 12);
    Tell("  scrolled");
    Scroll(window, -12);
    longest = {};
    if (!screen->AnyProgramIsOpen()) return Press(window, Key::Escape);
    const auto tabs = screen->GetTransform().Find("Open program")->Object().GetComponentsInChildren<Toggle>();
    for (std::size_t i = 1; i < tabs.size(); ++i) {
        if (!tabs[i]->IsActiveAndEnabled() || !tabs[i]->IsInteractable()) continue;
        const std::string name = tabs[i]->Object().Name();
        Click(window, tabs[i]->Need<Element>());
        Tell("  " + name);
        Scroll(window, 12);
        Tell("  " + name + " scrolled");
    }
    Press(window, Key::Escape);
    Tell("  closed");
}

}  // namespace

int main(int count, char** words) {
    const auto folder = std::filesystem::temp_directory_path() / ("tablet-" + std::to_string(std::time(nullptr)));
    SetUserFolder(folder);
    Window window("Benchmark", {1280, 720});
    if (!Scenes::Load("shop")) return 1;
    for (int i = 0; i < 120 || (Renderer::LastFrame().light < 1 && i < 3000); ++i) Frame(window);
    Press(window, Key::Escape);  // closes the welcome
    core::PlayerDatabase::Instance()->level = 30;
    core::PlayerDatabase::Instance()->money = Money(100'000);
    longest = {};
    Frames(window, 30);
    Tell("the shop");
    Press(window, Key::Tab);
    Tell("tablet");
    std::vector<std::string> programs;
    for (const auto& program :
         World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>(true)->tabsData)
        if (program.isOnDesktop && (count < 2 || program.desktopName == words[1]))
            programs.push_back(program.desktopName);
    for (const char* time : {"", " again"})
        for (const std::string& program : programs) Visit(window, program, time);
    Press(window, Key::Tab);
    Tell("tablet closed");
    Press(window, Key::Tab);
    Tell("tablet again");
    Press(window, Key::Tab);
    Tell("tablet closed again");
    Loop::Reset();
    std::filesystem::remove_all(folder);
}
