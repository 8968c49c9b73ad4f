#include "casino/CasinoTable.h"

#include "business/Night.h"
#include "casino/CasinoUIManager.h"
#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoTable)

void CasinoTable::WhenCreated() { business::Night::OnDailyReportOpen.AddWhileEnabled(this, &CasinoTable::Close); }

void CasinoTable::WhenDisabled() { Close(); }

void CasinoTable::OnInteract(player::ICharacter& character) {
    if (isOpen || !InteractionEnabled()) return;
    Interactable::OnInteract(character);
    isOpen = true;
    SetInteractionEnabled(false);
    core::OpenScreens::Open(this, {.mode = core::PlayerActionType::Pause,
                                   .cursor = true,
                                   .hud = core::Hud::TopBar,
                                   .camera = seat,
                                   .back = [this] { Close(); }});
    if (screen) screen->SetActive(true);
    if (auto* money = CasinoUIManager::Instance(); money && showsMoney) money->onlinePlayer = true;
    core::GAFerrow::SendEvent(playEvent);
    OnSeated();
    onSeated.Raise(true);
}

void CasinoTable::Close() {
    if (!std::exchange(isOpen, false)) return;
    OnLeft();
    if (screen) screen->SetActive(false);
    if (auto* money = CasinoUIManager::Instance()) money->onlinePlayer = false;
    core::OpenScreens::Close(this);
    SetInteractionEnabled(true);
    onSeated.Raise(false);
}

void CasinoTable::ShowResult(int money, int stake) const {
    if (auto* shown = CasinoUIManager::Instance()) shown->ShowMoneyStatur(money, stake);
    if (confetti && money >= 10 * stake) confetti->Play();
}

}  // namespace casino
