#include "casino/CasinoTable.h"

#include "business/Night.h"
#include "casino/CasinoUIManager.h"
#include "core/GAFerrow.h"
#include "engine/data/describe.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoTable)

void CasinoTable::WhenCreated() { business::Night::OnDailyReportOpen.AddWhileEnabled(this, &CasinoTable::Close); }

void CasinoTable::OnSeated() {
    if (screen) screen->SetActive(true);
    if (auto* money = CasinoUIManager::Instance(); money && showsMoney) money->onlinePlayer = true;
    core::GAFerrow::SendEvent(playEvent);
}

void CasinoTable::OnLeft() {
    if (screen) screen->SetActive(false);
    if (auto* money = CasinoUIManager::Instance()) money->onlinePlayer = false;
}

void CasinoTable::ShowResult(int money, int stake) const {
    if (auto* shown = CasinoUIManager::Instance()) shown->ShowMoneyStatur(money, stake);
    if (confetti && money >= 10 * stake) confetti->Play();
}

}  // namespace casino
