/*
 * Keeps a stack of open screens, each with a record of the state it met, so that they can close in
 * any order and the state from before still returns. Open clears out destroyed owners, takes the
 * record, then applies the wishes; the record has to come first, or it would hold the screen's own
 * changes. Close removes an entry, and its record is either restored or handed to the entry above.
 */
#include "core/input/OpenScreens.h"

#include "core/EventManager.h"
#include "core/input/FerrowCursorControl.h"
#include "engine/data/Scenes.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <vector>

namespace core {

using engine::Input;
using engine::Referable;
using engine::Time;

namespace {

struct Screen {
    engine::Ref<Referable> owner;
    std::function<void()> back;
    engine::Ref<engine::SceneObject> camera;
    // What it found.
    std::optional<InputManager::Mode> mode;
    bool cursor;
    float timeScale;
    bool frozen;
    Hud hud;
};

std::vector<Screen> screens;  // the topmost last
Hud shownHud = Hud::All;
bool isFrozen = false;

// Raises the event only when the state changes, so listeners don't hear the same value twice in a
// row.
void Freeze(bool freeze) {
    if (std::exchange(isFrozen, freeze) != freeze) OpenScreens::freezesPlayer.Raise(freeze);
}

auto Find(const Referable* owner) {
    return std::find_if(screens.begin(), screens.end(), [&](const Screen& one) { return one.owner.Get() == owner; });
}

// The old camera goes off before the new one comes on; asking for the same one again doesn't
// switch it off in between.
void SitAt(Screen& screen, engine::SceneObject* camera) {
    if (screen.camera && screen.camera != camera) screen.camera->SetActive(false);
    screen.camera = camera;
    if (camera) camera->SetActive(true);
}

void GiveBack(const Screen& found) {
    OpenScreens::ShowHud(found.hud);
    Time::scale = found.timeScale;
    if (Input::IsPointerShown() != found.cursor) FerrowCursorControl::SetCursorActive(found.cursor);
    Freeze(found.frozen);
    if (InputManager* input = InputManager::Instance(); input && found.mode) input->SetMode(*found.mode);
}

// Under another screen, the closing one passes on its record. If A met time scale 1 and set 0, B
// above it recorded 0; when A closes, B takes over the 1 and restores that later.
void Remove(std::vector<Screen>::iterator screen) {
    SitAt(*screen, nullptr);
    const auto above = std::next(screen);
    Screen found = std::move(*screen);
    if (above != screens.end()) {
        found.owner = above->owner;
        found.back = std::move(above->back);
        found.camera = above->camera;
        *above = std::move(found);
        screens.erase(screen);
    } else {
        // Erased before the state is given back, so that whoever reacts to the changes already
        // finds this screen gone.
        screens.erase(screen);
        GiveBack(found);
    }
}

/// The new scene brings its own input mode, pointer and HUD, but time goes on as it was.
void ForgetAll() {
    // The lowest entry holds the time scale from before any screen opened; those above may have
    // recorded a changed one.
    if (!screens.empty()) Time::scale = screens.front().timeScale;
    for (const Screen& one : screens) Input::LeaveEscape(one.owner.Get());
    screens.clear();
    shownHud = Hud::All;
    Freeze(false);
}

}  // namespace

void OpenScreens::Open(Referable* screen, ScreenWishes wishes) {
    static const bool listens = (engine::Scenes::activeSceneChanged.Add(ForgetAll), true);
    static_cast<void>(listens);
    CloseDestroyed();

    InputManager* input = InputManager::Instance();
    // The topmost keeps its first record when opened again. One further down is closed first,
    // which hands its record upwards, and then records afresh.
    if (screens.empty() || Topmost() != screen) {
        Close(screen);
        screens.push_back({screen,
                           {},
                           {},
                           input ? std::optional(input->GetMode()) : std::nullopt,
                           Input::IsPointerShown(),
                           Time::scale,
                           isFrozen,
                           shownHud});
    }
    screens.back().back = std::move(wishes.back);
    ResetEscape();
    if (wishes.timeScale) Time::scale = *wishes.timeScale;
    if (wishes.cursor) FerrowCursorControl::SetCursorActive(*wishes.cursor);
    if (wishes.freeze) Freeze(true);
    if (wishes.hud) ShowHud(*wishes.hud);
    if (wishes.camera) SitAt(screens.back(), wishes.camera);
    if (wishes.mode && input) input->StopInput(*wishes.mode, true);
}

void OpenScreens::ShowHud(Hud hud) {
    const Hud before = std::exchange(shownHud, hud);
    // Each part is touched only when its own visibility changes: from None to TopBar, only the bar
    // is switched on; from All to TopBar, only the rest goes off.
    const bool bar = (hud == Hud::None) != (before == Hud::None), rest = (hud == Hud::All) != (before == Hud::All);
    if (hud < before) EventManager::ActiveGameUI(rest, bar, rest);
    else EventManager::CloseGameUI(rest, bar, rest);
}

Hud OpenScreens::ShownHud() { return shownHud; }

void OpenScreens::Close(const Referable* screen) {
    const auto found = Find(screen);
    if (found == screens.end()) return;
    Input::LeaveEscape(screen);
    Remove(found);
}

void OpenScreens::CloseDestroyed() {
    // Searches anew each time, because removing an entry invalidates the iterators.
    for (auto gone = Find(nullptr); gone != screens.end(); gone = Find(nullptr)) Remove(gone);
}

void OpenScreens::ResetEscape() {
    if (!screens.empty()) Input::TakeEscape(screens.back().owner.Get(), screens.back().back);
}

bool OpenScreens::IsOpen(const Referable* screen) { return Find(screen) != screens.end(); }
bool OpenScreens::Any() { return !screens.empty(); }
Referable* OpenScreens::Topmost() { return screens.empty() ? nullptr : screens.back().owner.Get(); }

}  // namespace core
