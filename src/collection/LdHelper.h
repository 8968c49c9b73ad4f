#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

#include <algorithm>
#include <string_view>

namespace collection {

/// One score of the player. A save holds it multiplied, so that it can't be found there by the number on the screen.
struct LeaderboardData {
    std::string name;
    float encryptedScore = 0;

    float GetScore() const { return Decrypt(encryptedScore); }
    void ReplaceScore(float value) { encryptedScore = Encrypt(value); }
    void AddScore(float value) { ReplaceScore(std::max(0.0f, GetScore() + value)); }

    static float Encrypt(float score) { return score * factor; }
    static float Decrypt(float stored) { return stored / factor; }

    BOOST_DESCRIBE_CLASS(LeaderboardData, (), (name, encryptedScore), (), ())

private:
    static constexpr float factor = 8;  // a power of two, which costs no digits
};

/// All boards by name. Asking for one that isn't there yet makes it.
struct LbData {
    static constexpr std::string_view topCollectors = "Top Collectors";           // cars owned
    static constexpr std::string_view mostValuable = "Most Valuable Collection";  // dollars, as each car came and went
    static constexpr std::string_view valueThisWeek = "Top Valued Collector(Weekly)";  // of what came out of boxes
    static constexpr std::string_view unboxing = "Unboxing Champion(Weekly)";

    std::vector<LeaderboardData> leaderboards;

    LeaderboardData& GetOrCreateData(std::string_view leaderboardName);
    float GetScore(std::string_view leaderboardName) { return GetOrCreateData(leaderboardName).GetScore(); }
    void ReplaceScore(std::string_view leaderboardName, float value) {
        GetOrCreateData(leaderboardName).ReplaceScore(value);
    }
    void AddScore(std::string_view leaderboardName, float value) { GetOrCreateData(leaderboardName).AddScore(value); }

    BOOST_DESCRIBE_CLASS(LbData, (), (leaderboards), (), ())
};

/// Keeps the boards of collectors.
class LdHelper : public core::pinnacrest::Singleton<LdHelper>,
                 public core::ISaveableComponent,
                 public core::ISaveableManager {
public:
    collection::LbData lbData;

    /// Fills the boards of games that have a collection but no score for it.
    void UpdateOldPlayerLeaderboard();

    SaveList SaveMembers() override { return {lbData}; }
    void LoadMembers(const SaveList& members) override { members.Read(lbData); }

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(LdHelper, (engine::Component), (UpdateOldPlayerLeaderboard), (), ())
};

}  // namespace collection
