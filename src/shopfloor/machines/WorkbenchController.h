#pragma once

#include "engine/graphics/Model.h"
#include "engine/time/Routine.h"
#include "player/Seat.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "shopfloor/machines/WorkbenchUI.h"
#include "shopfloor/machines/machineParts.h"

namespace shopfloor {

/// The bench at which ten spare cards of one rarity become a ribbon box. The player leaves it with a carton of them in
/// the hands.
class WorkbenchController : public player::SeatAt<shopfloor::FurnitureInteract>, public ICardMachine {
public:
    static constexpr int MAX_CRAFT_COUNT = 12;       // boxes at once
    static constexpr int SUPRISEBOX_CAR_COUNT = 10;  // cards in each

    void Exit() override { Close(); }
    void PackButtonClick(core::RarityValue rarity, int packCount, int keep) override;

protected:
    void WhenStarted() override;
    void OnSeated() override;
    void OnLeft() override;
    bool CanLeave() const override { return !packStarted; }

private:
    void ShowCards(const collection::Cars& cards);
    engine::Routine PackAnimation(core::RarityValue rarity, int packCount, int keep);
    engine::Routine FillBox();

    bool packStarted = false;
    std::vector<engine::Ref<engine::SceneObject>> spawnedToyCarPacks;

    std::vector<engine::Ref<engine::Transform>> toyCarCardSpawnPoints;
    engine::Ref<engine::Transform> boxPoint;  // where the carton comes up; its child is what cards look at
    engine::Ref<engine::Transform> supriseBox;
    engine::Ref<engine::Model> boxBody, boxLid;
    engine::Ref<engine::SceneObject> shine;  // while cards fly in

    BOOST_DESCRIBE_CLASS(WorkbenchController, (player::SeatAt<shopfloor::FurnitureInteract>), (), (),
                         (toyCarCardSpawnPoints, boxPoint, supriseBox, boxBody, boxLid, shine))
};

}  // namespace shopfloor
