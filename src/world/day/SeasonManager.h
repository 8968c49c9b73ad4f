#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"

namespace world {

enum class SeasonType { Summer, Winter };
BOOST_DESCRIBE_ENUM(SeasonType, Summer, Winter)

struct SeasonData {
    SeasonType currentSeason = SeasonType::Summer;
};
BOOST_DESCRIBE_STRUCT(SeasonData, (), (currentSeason))

/// Summer and winter take turns, every twentieth day.
class SeasonManager : public engine::Component, public core::ISaveableComponent {
public:
    static SeasonManager* Instance();  // the first one of the scene

    static inline engine::Event<> OnSeasonLoaded;  // a game with seasons has loaded
    static inline engine::Event<> OnNextSeasonStarted;

    SeasonData seasonData;
    bool seasonActive = false;  // else it stays as it is, and nobody is shown it

    SaveList SaveMembers() override { return {seasonData}; }
    void LoadMembers(const SaveList& members) override { members.Read(seasonData); }

protected:
    void WhenCreated() override;

private:
    void OnNextDay();
    void OnGameLoaded();

    BOOST_DESCRIBE_CLASS(SeasonManager, (engine::Component), (seasonData, seasonActive), (), ())
};

}  // namespace world
