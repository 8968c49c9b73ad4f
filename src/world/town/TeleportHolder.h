#pragma once

#include "engine/base/Money.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "world/town/InteractiveButton.h"

namespace engine {
class Label;
}
namespace ui {
class PanelUI;
}

namespace world {

/// One stop of a bus line. It stands where passengers arrive and looks where they will look.
class TeleportPlayerBehaviour : public engine::Component {
    BOOST_DESCRIBE_CLASS(TeleportPlayerBehaviour, (engine::Component), (), (), ())
};

class TeleportHolder;

/// Beside the button of a destination on the station panel.
class StationUIButton : public engine::Component {
public:
    /// The number of its stop, and the price of a ticket there.
    void Connect(TeleportHolder& line, int station, int dollars);
    void SetCurrent(bool here);

private:
    engine::Ref<engine::Label> priceText;

    BOOST_DESCRIBE_CLASS(StationUIButton, (engine::Component), (), (), (priceText))
};

/// A bus line. The stops, their buttons and the panel with the destinations are its children; the first stop goes with
/// the first destination and the first price, and so on.
class TeleportHolder : public engine::Component {
public:
    bool IsOpen() const { return current != nullptr; }
    void Open(TeleportPlayerBehaviour& stop);
    void ComeBackGame();  // closes the panel, without a journey
    /// To the stop of that number. Nothing happens there already, or with too little money.
    void Travel(int station);

protected:
    void WhenStarted() override;

private:
    engine::Routine ShowJourney(const engine::Transform& arrival, engine::Money fare);
    void SetButtonsEnabled(bool on);
    int Price(std::size_t station) const { return station < teleportPrices.size() ? teleportPrices[station] : 0; }

    std::vector<int> teleportPrices;  // whole dollars, for each stop
    engine::Ref<ui::PanelUI> stationGroup;
    engine::Ref<ui::PanelUI> portImage;  // covers the screen during the journey
    engine::Ref<engine::Label> portText;
    float journeyTime = 2.6f;  // seconds
    engine::SoundClip journeySound = "street/bus";

    std::vector<engine::Ref<TeleportPlayerBehaviour>> stops;
    std::vector<engine::Ref<InteractiveButton>> interactiveButtons;
    std::vector<engine::Ref<StationUIButton>> stationButtons;
    engine::Ref<TeleportPlayerBehaviour> current;  // where the panel was opened

    BOOST_DESCRIBE_CLASS(TeleportHolder, (engine::Component), (ComeBackGame, Travel), (),
                         (teleportPrices, stationGroup, portImage, portText, journeyTime, journeySound))
};

}  // namespace world
