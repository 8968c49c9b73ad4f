#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"

namespace collection {

/// A line of a board of collectors.
class LeaderboardUiEmptyslot : public engine::Component {
public:
    void Show(int rank, engine::Phrase name, const std::string& score, bool isPlayer);

private:
    engine::Ref<engine::Label> rankText, nameText, priceText;
    engine::Ref<engine::SceneObject> isPlayerIcon;

    BOOST_DESCRIBE_CLASS(LeaderboardUiEmptyslot, (engine::Component), (), (),
                         (rankText, nameText, priceText, isPlayerIcon))
};

/// Somebody in town who collects, too.
struct Collector {
    std::string name;
    float score = 0;

    BOOST_DESCRIBE_CLASS(Collector, (), (name, score), (), ())
};

/// One board: the player among the collectors of the town.
class LeaderboardUI_QV : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    std::string board;        // see LbData
    std::string valueFormat;  // before the score: "$"
    std::vector<Collector> collectors;
    engine::Ref<engine::Template> slotPrefab;
    engine::Ref<engine::Transform> content;
    std::vector<engine::Ref<LeaderboardUiEmptyslot>> slots;

    BOOST_DESCRIBE_CLASS(LeaderboardUI_QV, (engine::Component), (), (),
                         (board, valueFormat, collectors, slotPrefab, content))
};

}  // namespace collection
