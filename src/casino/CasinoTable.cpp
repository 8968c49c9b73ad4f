/*
 * Handles what the games of the casino share: the screen of whoever sits down, the news of a
 * result, and the sum of unsettled money. Each table enters a file-wide list on creation, so that
 * OwedByAll can ask them all through the virtual Owed. CasinoUIManager shows a result only between
 * OnSeated and OnLeft, which switch its onlinePlayer.
 */
#include "casino/CasinoTable.h"

#include "business/Night.h"
#include "casino/CasinoUIManager.h"
#include "core/GAFerrow.h"
#include "engine/data/describe.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoTable)

namespace {
/// A look through the whole town for them would take ten times as long as the rest of a save.
std::vector<Ref<const CasinoTable>> tables;
}  // namespace

void CasinoTable::WhenCreated() {
    tables.emplace_back(this);
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, &CasinoTable::Close);
}

Money CasinoTable::OwedByAll() {
    // Tables that are gone leave empty references behind, which must go before Owed is called on
    // the rest.
    std::erase_if(tables, [](const auto& table) { return !table; });
    Money all;
    for (const auto& table : tables) all += table->Owed();
    return all;
}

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
