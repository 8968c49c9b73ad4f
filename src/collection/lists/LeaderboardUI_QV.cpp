#include "collection/lists/LeaderboardUI_QV.h"

#include "collection/LdHelper.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(LeaderboardUiEmptyslot)
REGISTER_COMPONENT(LeaderboardUI_QV)

void LeaderboardUiEmptyslot::Show(int rank, Phrase name, const std::string& score, bool isPlayer) {
    rankText->SetText(std::to_string(rank));
    nameText->SetText(std::move(name));
    priceText->SetText(score);
    isPlayerIcon->SetActive(isPlayer);
}

void LeaderboardUI_QV::WhenEnabled() {
    LdHelper* boards = LdHelper::Instance();
    if (!boards) return;
    std::vector<Collector> all = collectors;
    all.push_back({"", boards->lbData.GetScore(board)});  // the player, behind those who have as much
    std::stable_sort(all.begin(), all.end(), [](const auto& a, const auto& b) { return a.score > b.score; });
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (i == slots.size()) slots.emplace_back(&Instantiate(*slotPrefab, &*content).Need<LeaderboardUiEmptyslot>());
        const bool isPlayer = all[i].name.empty();
        slots[i]->Show(int(i) + 1, isPlayer ? Phrase::Entry("Computer/you") : Phrase(all[i].name),
                       valueFormat + FormatNumber(all[i].score, "N0"), isPlayer);
    }
}

}  // namespace collection
