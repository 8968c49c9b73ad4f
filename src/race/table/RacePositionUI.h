#pragma once

#include "engine/ui/ui.h"

namespace race {

class CarController;

/// Over the head of a customer who races: their place and their car.
class RacePositionUI : public engine::Component {
public:
    /// Until the car is gone.
    void OpenUI(const CarController& racing);

protected:
    void LateFrame() override;

private:
    void UpdateRankUI(int newRank);

    engine::Ref<const CarController> car;
    engine::Ref<engine::Label> rankText;
    engine::Ref<engine::UiImage> carPicture;
    int rank = 0;

    BOOST_DESCRIBE_CLASS(RacePositionUI, (engine::Component), (), (), (rankText, carPicture))
};

}  // namespace race
