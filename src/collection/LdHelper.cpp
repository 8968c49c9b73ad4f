#include "collection/LdHelper.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"

#include <cmath>

namespace collection {

REGISTER_COMPONENT(LdHelper)

LeaderboardData& LbData::GetOrCreateData(std::string_view leaderboardName) {
    for (LeaderboardData& board : leaderboards)
        if (board.name == leaderboardName) return board;
    return leaderboards.emplace_back(LeaderboardData{std::string(leaderboardName)});
}

void LdHelper::WhenCreated() {
    Singleton::WhenCreated();
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &LdHelper::UpdateOldPlayerLeaderboard);
}

void LdHelper::UpdateOldPlayerLeaderboard() {
    const PlayerCollectionsManager* collection = PlayerCollectionsManager::Instance();
    if (!collection) return;
    const auto isMissing = [](float score) { return !std::isfinite(score) || score < 1; };
    if (isMissing(lbData.GetScore(LbData::topCollectors)))
        lbData.ReplaceScore(LbData::topCollectors, float(collection->GetAllCarCount()));
    if (isMissing(lbData.GetScore(LbData::mostValuable)))
        lbData.ReplaceScore(LbData::mostValuable, collection->GetCarCollectionMarketValue());
}

}  // namespace collection
