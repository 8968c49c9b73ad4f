#include "office/desk/OfficeComputer.h"

#include "business/Night.h"
#include "core/EventManager.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"

namespace office {

using core::EventManager;
using core::OpenScreens;

REGISTER_COMPONENT(OfficeComputer)

void OfficeComputer::WhenCreated() {
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, &OfficeComputer::CloseComputer);
}

void OfficeComputer::WhenEnabled() { screen->onClose.Add(this, &OfficeComputer::CloseComputer); }

void OfficeComputer::WhenDisabled() {
    if (screen) screen->onClose.RemoveAll(this);
    CloseComputer();
}

void OfficeComputer::OnInteract(player::ICharacter& character) {
    if (computerOpen || !InteractionEnabled()) return;
    Interactable::OnInteract(character);
    computerOpen = true;
    SetInteractionEnabled(false);
    OpenScreens::Open(
        this,
        {.mode = core::PlayerActionType::Pause, .cursor = true, .hud = core::Hud::None, .camera = seat, .back = [this] {
             if (!screen->Back()) CloseComputer();
         }});
    screen->Object().SetActive(true);
    EventManager::computerScreenEnter.Raise();
}

void OfficeComputer::CloseComputer() {
    if (!std::exchange(computerOpen, false)) return;
    if (screen) {
        screen->CloseAllUI();
        screen->Object().SetActive(false);
    }
    OpenScreens::Close(this);
    SetInteractionEnabled(true);
    EventManager::computerScreenExit.Raise();
}

}  // namespace office
