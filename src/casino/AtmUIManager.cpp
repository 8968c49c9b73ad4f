#include "casino/AtmUIManager.h"

#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "engine/ui/Group.h"

namespace casino {

using namespace engine;
using core::PlayerDatabase;

REGISTER_COMPONENT(AtmUIManager)

void AtmUIManager::Switch(bool on) {
    Need<Group>().blocksPointer = on;
    GotoHome();
}

void AtmUIManager::Show(SceneObject* page, bool isHome) {
    for (const auto& one : {homePage, moneyPanel, creditPanel, messagePanel}) one->SetActive(one.Get() == page);
    homeButton->SetActive(!isHome);
    quitButton->SetActive(isHome);
}

void AtmUIManager::ShowMessage(const char* entry) {
    message->SetEntry(entry);
    Show(messagePanel);
}

void AtmUIManager::WalletButtonClicked() {
    Show(moneyPanel);
    Tween::Count(*bankofMoney, 0, PlayerDatabase::Instance()->bankMoney, 0.5f,
                 [this](int sum) { bankofMoney->SetText(FormatDollars(sum)); });
}

void AtmUIManager::CreditScreenOpen() {
    core::GAFerrow::SendEvent("CreditShow");
    const PlayerDatabase& record = *PlayerDatabase::Instance();
    if (record.haveCredit) return ShowMessage("Casino/running");
    for (std::size_t i = 0; i < credits.size(); ++i) {
        credits[i].CreditLabel->SetText(Phrase::Entry("ATMTable/CreditNumbered", {{"number", std::to_string(i + 1)}}));
        credits[i].moneyText->SetText(FormatDollars(record.creditsData.at(i)));
    }
    Show(creditPanel);
}

void AtmUIManager::InstallmentScreenOpen() {
    core::GAFerrow::SendEvent("InstallmentScreenShow");
    ShowMessage(PlayerDatabase::Instance()->haveCredit ? "Casino/plan" : "Casino/finished");
}

}  // namespace casino
