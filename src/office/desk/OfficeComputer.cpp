#include "office/desk/OfficeComputer.h"

#include "business/Night.h"
#include "core/EventManager.h"
#include "engine/data/describe.h"

namespace office {

using core::EventManager;

REGISTER_COMPONENT(OfficeComputer)

void OfficeComputer::WhenCreated() {
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, &OfficeComputer::Close);
    screen->onClose.AddWhileEnabled(this, &OfficeComputer::Close);
}

void OfficeComputer::OnSeated() {
    screen->Object().SetActive(true);
    EventManager::computerScreenEnter.Raise();
}

void OfficeComputer::Back() {
    if (!screen->Back()) Close();
}

void OfficeComputer::OnLeft() {
    if (screen) {
        screen->CloseAllUI();
        screen->Object().SetActive(false);
    }
    EventManager::computerScreenExit.Raise();
}

}  // namespace office
