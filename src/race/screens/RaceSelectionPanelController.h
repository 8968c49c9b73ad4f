#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/ui.h"
#include "ui/Panel.h"

namespace core {
class CarDataSO;
}
namespace collection {
class CollectionTemplateUI;
}

namespace race {

class CarPodium;
class SkillSlotManager;
class SkillUIController;

/// The screens from sitting down to the start: waiting, the rival's car, one's own car, the cards.
class RaceSelectionPanelController : public core::SingletonFerrow<RaceSelectionPanelController> {
public:
    engine::Ref<core::CarDataSO> playerCarDataSO;  // picked for this race
    engine::Ref<engine::SceneObject> racerLapsPanel, rankingPanel;
    engine::Ref<engine::SceneObject> raceFinishTradePanel;  // its first child is the button
    engine::Ref<SkillSlotManager> skillSlotManager;
    engine::Ref<SkillUIController> skillUIController;
    engine::Vec3 positionOffset{0};  // of the winner's card from the player's eye: right, up, forward

    void OpenWaitingPlayerScreen();
    void CloseWaitingPlayerScreen();
    void OpenOppenentCarInfoUI();
    void CloseOppenentCarInfoUI();
    /// Whatever of the choice is open closes: the player leaves.
    void CloseSelection();

    /// Shows it on its podium. Null: none is picked.
    void PickCar(core::CarDataSO* car);

    // The buttons.
    void AcceptRace();
    void BackToOpponent();
    void OpenCarSelectionPanel();
    void OpenSkillSelectionPanel();
    void RaceReady();
    void ExitRaceButtonClicked();

private:
    engine::Routine DrawRacers();
    void ShowPodiums();

    engine::Ref<engine::PanelMotion> waitingPlayerScreen, oppenentCarInfoUI;
    engine::Ref<ui::Panel> carSelectionPanel, skillSelectionPanel;
    engine::Ref<collection::CollectionTemplateUI> oppenentCar;
    engine::Ref<engine::UiImage> oppenentPortrait;
    engine::Ref<engine::Label> waitingText;
    engine::Ref<engine::Label> skillCardsHint;  // while the player has few
    engine::Ref<engine::Template> podiums;      // as the player's eye sees them; the first is the player's
    engine::Ref<engine::SceneObject> shownPodiums;

    BOOST_DESCRIBE_CLASS(RaceSelectionPanelController, (engine::Component),
                         (racerLapsPanel, rankingPanel, raceFinishTradePanel, skillSlotManager, skillUIController,
                          positionOffset, AcceptRace, BackToOpponent, OpenCarSelectionPanel, OpenSkillSelectionPanel,
                          RaceReady, ExitRaceButtonClicked),
                         (),
                         (waitingPlayerScreen, waitingText, oppenentCarInfoUI, carSelectionPanel, skillSelectionPanel,
                          oppenentCar, oppenentPortrait, skillCardsHint, podiums))
};

}  // namespace race
