#pragma once

#include "engine/time/Routine.h"
#include "markets/BlackMarketNPC.h"

namespace markets {

/// Twice a week, in the evening, a trader pushes his cart out of a lane, sells for less than a minute, and leaves by
/// another. Nothing of it is saved.
class BlackMarketManager : public engine::Component {
public:
    void OpenMarket() { StartRoutine(Visit()); }
    void SetMarket() { marketOpen = false; }  // a new day

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    engine::Routine Visit();
    engine::Tween Roll(const std::vector<engine::Vec3>& points);
    void ShowSigns(bool on);

    bool marketOpen = false;   // he came today
    float countdownTime = 51;  // seconds that he stays
    float moveDuration = 10;   // and those of each way
    std::vector<engine::Vec3> forwardPathPoints, returnPathPoints;
    engine::Ref<BlackMarketNPC> blackMarketNPC;
    std::vector<engine::Ref<engine::SceneObject>> signs;  // there as long as he is

    BOOST_DESCRIBE_CLASS(BlackMarketManager, (engine::Component), (OpenMarket), (),
                         (countdownTime, moveDuration, forwardPathPoints, returnPathPoints, blackMarketNPC, signs))
};

}  // namespace markets
