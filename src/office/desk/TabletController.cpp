#include "office/desk/TabletController.h"

#include "business/Night.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/object/object.h"
#include "office/VisualTutorialUI.h"
#include "office/handwheel/HandTools.h"
#include "player/InteractionHandler.h"
#include "player/KeyboardUI.h"
#include "player/Player.h"
#include "player/PlayerPauseHandler.h"

namespace office {

using namespace engine;
using core::OpenScreens;
using player::KeyboardUI;

REGISTER_COMPONENT(TabletController)

void TabletController::WhenCreated() {
    Singleton::WhenCreated();
    HandWheelUI_Input::OnTabletOpenUIButtonSelected.AddWhileEnabled(this, &TabletController::ActiveTable);
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, &TabletController::CloseTablet);
}

/// Who takes a picture of a thing doesn't use it with the same button.
static void LetHandsRest(bool rest) {
    if (auto* hands = player::Player::Module<player::InteractionHandler>()) hands->SetEnabled(!rest);
}

void TabletController::WhenDisabled() {
    if (activeTakePhotoCamera) LetHandsRest(false);
    LetGo();
    state = State::Down;
}

void TabletController::ActiveTable() {
    if (state == State::Up) CloseTablet();
    else if (state == State::Down) OpenTablet();
}

void TabletController::OpenTablet() {
    auto* tools = HandTools::Instance();
    const survival::Wieldable* tablet = tools ? tools->Find(HandTool::Tablet) : nullptr;
    if (!tablet || state != State::Down) return;
    if (!screen) {
        screen = tablet->GetComponentInChildren<ComputerUISystemManager>(true);
        screen->onClose.Add(this, &TabletController::CloseTablet);
        screen->onCamera.Add(this, &TabletController::ActiveCamera);
    }
    screen->Object().SetActive(false);
    if (auto* wheel = HandWheelUI_Input::Instance()) wheel->CloseAll();  // it may lie on the desk, too
    tools->Take(HandTool::Tablet);
    state = State::Raising;
    Hold();
}

void TabletController::EachFrame() {
    if (state == State::Down) return;
    const bool isHeld = HandTools::Instance()->IsHeld(HandTool::Tablet);
    if (state == State::Raising && isHeld) Light();
    else if (state == State::Up && !isHeld) CloseTablet();
    if (activeTakePhotoCamera) UseCamera();
}

void TabletController::Light() {
    state = State::Up;
    screen->Object().SetActive(true);
    Hold();
}

void TabletController::Hold() {
    OpenScreens::Open(this, {.mode = {}, .cursor = state == State::Up, .hud = core::Hud::None, .back = [this] {
                                 if (!screen->Back()) CloseTablet();
                             }});
    if (auto* holder = player::Player::Module<player::PlayerPauseHandler>())
        holder->RegisterLocker(this, {});  // an input mode would lower the hands
}

void TabletController::LetGo() {
    if (auto* holder = player::Player::Module<player::PlayerPauseHandler>()) holder->UnregisterLocker(this);
    OpenScreens::Close(this);
}

void TabletController::CloseTablet() {
    if (state == State::Down) return;
    if (activeTakePhotoCamera) CloseCamera();
    const bool wasUp = state == State::Up;
    state = State::Down;
    if (wasUp) screen->CloseAllUI();
    screen->Object().SetActive(false);
    LetGo();
    HandTools::Instance()->PutAway(HandTool::Tablet);
    if (auto* tutorial = VisualTutorialUI::Instance(); tutorial && wasUp)
        tutorial->OpenFirstTime(VisualTutorialType::Ev);
}

// The camera

void TabletController::ActiveCamera() {
    if (state != State::Up || std::exchange(activeTakePhotoCamera, true)) return;
    auto& camera = Need<ScreenShotControls>();
    camera.Show(true);
    cameraSince = Time::realNow;
    LetHandsRest(true);
    screen->ShowPhoto(camera.View());
    LetGo();
    OpenScreens::Open(this, {.mode = {}, .cursor = false, .hud = core::Hud::None, .back = [this] { CloseCamera(); }});
    for (const char* key : {"photoTake", "photoFlash", "photoZoom", "photoBack"}) KeyboardUI::Show(key);
}

void TabletController::CloseCamera() {
    if (!std::exchange(activeTakePhotoCamera, false)) return;
    for (const char* key : {"photoTake", "photoFlash", "photoZoom", "photoBack"}) KeyboardUI::Hide(key);
    Need<ScreenShotControls>().Show(false);
    LetHandsRest(false);
    screen->ShowPhoto(nullptr);
    OpenScreens::Close(this);
    Hold();
}

void TabletController::UseCamera() {
    constexpr double doubleClick = 0.35;  // seconds: its second click was meant for the tile
    if (OpenScreens::Topmost() != this) return;
    auto& camera = Need<ScreenShotControls>();
    if (KeyboardUI::IsPressed("photoTake") && Time::realNow > cameraSince + doubleClick) {
        camera.TakeScreenShot();
        screen->PlayTakePhotoEffect();
    }
    if (KeyboardUI::IsPressed("photoFlash")) camera.SwitchFlash();
    if (Input::Wheel().y != 0) camera.Zoom(Input::Wheel().y);
    if (KeyboardUI::IsPressed("photoBack")) CloseCamera();
}

}  // namespace office
