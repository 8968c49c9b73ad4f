#include "computer/TabletControllerPCX.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Interface.h"
#include "engine/ui/TextField.h"
#include "player/KeyboardUI.h"
#include "shopfloor/furniture/furnitureFor.h"
#include "ui/MessageDisplayerUI.h"

namespace computer {

using namespace engine;
using core::InputManager;
using core::PlayerActionType;

REGISTER_COMPONENT(TabletControllerPCX)

void TabletControllerPCX::WhenCreated() {
    ui::MobileInputListener::OnButtonPress.AddWhileEnabled(this, &TabletControllerPCX::Touched);
    Singleton::WhenCreated();
    computerUI->onLeave.Add(this, &TabletControllerPCX::Close);
}

/// To say which furniture suits a product, all of it has to be read. That would hold up the shop's page; here a cover
/// still hides the scene.
void TabletControllerPCX::WhenStarted() { shopfloor::FurnitureFor(core::ProductPlacePointType::Normal); }

void TabletControllerPCX::EachFrame() {
    ShowPrompt();
    if (!tabletInput->WasStarted() || dynamic_cast<TextField*>(Interface::Focused())) return;
    Touched(tabletOpen ? ui::MobileInputTypes::TabletClose : ui::MobileInputTypes::TabletOpen);
}

void TabletControllerPCX::Touched(ui::MobileInputTypes button) {
    if (button == ui::MobileInputTypes::TabletOpen) OpenInput();
    if (button == ui::MobileInputTypes::TabletClose) CloseInput();
}

void TabletControllerPCX::ShowPrompt() { player::KeyboardUI::Show("openTabletButton", CanOpen()); }

bool TabletControllerPCX::CanOpen() const {
    const auto* modes = InputManager::Instance();
    return modes && !tabletOpen && !modes->GamePaused && modes->CurrentPlayerActionType == PlayerActionType::Normal &&
           !core::OpenScreens::Any();
}

bool TabletControllerPCX::CanClose() const {
    return tabletOpen && !computerUI->StopExitInput && core::OpenScreens::Topmost() == this;
}

void TabletControllerPCX::OpenInput() {
    if (!CanOpen()) {
        const auto* modes = InputManager::Instance();
        if (modes && !modes->GamePaused && !core::OpenScreens::Any())
            ui::MessageDisplayerUI::Refuse("Computer/handsBusy");
        return;
    }
    ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(ui::HightLighterType::TabletOpen);
    Open();
}

void TabletControllerPCX::CloseInput() {
    if (CanClose()) Close();
}

void TabletControllerPCX::Open() {
    tabletOpen = true;
    Sound::Play("ui/panel_open");
    core::OpenScreens::Open(this, {.hud = core::Hud::None, .back = [this] { computerUI->Back(); }});
    core::EventManager::computerScreenEnter.Raise();
    computerUI->OpenComputer();
    core::GAFerrow::SendEvent("ComputerStart");
    onTabletOpen.Raise();
}

void TabletControllerPCX::Close() {
    if (!std::exchange(tabletOpen, false)) return;
    Sound::Play("ui/panel_close");
    computerUI->CloseAllUI();
    computerUI->Object().SetActive(false);
    core::OpenScreens::Close(this);
    core::EventManager::computerScreenExit.Raise();
    onTabletClose.Raise();
}

}  // namespace computer
