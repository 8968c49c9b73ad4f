#pragma once

#include "core/Singletons.h"
#include "office/building/OfficeDesignSettings.h"

namespace office {

/// When cars are raced for money.
struct RaceSettings {
    std::vector<int> normalRaceDays;  // of the week, 0..6: WorldManager::GetDaysID

    bool HasRaceToday(int dayID) const;
};
BOOST_DESCRIBE_STRUCT(RaceSettings, (), (normalRaceDays))

/// Values of offices, houses and the computer's desktop. Not core::GameSettings, which are those of the program. They
/// stand in data/assets/office.json.
class GameSettings : public core::SingletonScriptableObject<GameSettings> {
public:
    /// Pictures for the desktop of the computer and the tablet. Players choose by number, so add new ones at the end.
    std::vector<std::string> wallPapers;
    RaceSettings raceSettings;
    OfficeDesignSettings officeDesignSettings;

private:
    BOOST_DESCRIBE_CLASS(GameSettings, (core::SingletonScriptableObjectBase),
                         (wallPapers, raceSettings, officeDesignSettings), (), ())
};

}  // namespace office
