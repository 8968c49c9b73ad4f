#pragma once

#include "engine/object/Component.h"

#include <chrono>

namespace core {

/// What belongs to this installation, not to one game. A milestone is told to the statistics once.
struct GameDataGeneral {
    std::chrono::system_clock::time_point DateTime = std::chrono::system_clock::now();  // of its creation
    bool thirtyMinutesPlayed = false, oneHourPlayed = false, twoHourPlayed = false, threeHourPlayed = false,
         fourHourPlayed = false, sixHourPlayed = false, tenHourPlayed = false, twentyHourPlayed = false;
    double gameplayTimer = 0;  // seconds played
};
BOOST_DESCRIBE_STRUCT(GameDataGeneral, (),
                      (DateTime, thirtyMinutesPlayed, oneHourPlayed, twoHourPlayed, threeHourPlayed, fourHourPlayed,
                       sixHourPlayed, tenHourPlayed, twentyHourPlayed, gameplayTimer))

/// Counts the time played, in every scene, and keeps it for all games together in "Saves/GeneralSave.sav".
class GeneralSave : public engine::Component {
public:
    GameDataGeneral gameDataGeneral;

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    void SaveToFile() const;

    BOOST_DESCRIBE_CLASS(GeneralSave, (engine::Component), (), (), ())
};

}  // namespace core
