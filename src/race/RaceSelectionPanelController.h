#pragma once

#include "core/Singletons.h"
#include "engine/ui/ui.h"

namespace core {
class CarDataSO;
}

namespace race {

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
};

}  // namespace race
