#pragma once

#include "engine/graphics/Model.h"
#include "engine/time/Routine.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "shopfloor/machines/WorkbenchUI.h"
#include "shopfloor/machines/machineParts.h"

namespace shopfloor {

/// The bench at which ten spare cards of one rarity become a ribbon box. The player leaves it with a carton of them in
/// the hands.
class WorkbenchController : public shopfloor::FurnitureInteract, public ICardMachine {
public:
    static constexpr int MAX_CRAFT_COUNT = 12;       // boxes at once
    static constexpr int SUPRISEBOX_CAR_COUNT = 10;  // cards in each

    void OnInteract(player::ICharacter& character) override;
    void Enter();
    void Exit() override;  // not while boxes are made
    void PackButtonClick(core::RarityValue rarity, int packCount, int keep) override;

protected:
    void WhenStarted() override;

private:
    void ShowCards(const collection::Cars& cards);
    engine::Routine PackAnimation(core::RarityValue rarity, int packCount, int keep);
    engine::Routine FillBox();

    bool packStarted = false;
    std::vector<engine::Ref<engine::SceneObject>> spawnedToyCarPacks;

    engine::Ref<engine::SceneObject> vcam;
    std::vector<engine::Ref<engine::Transform>> toyCarCardSpawnPoints;
    engine::Ref<engine::Transform> boxPoint;  // where the carton comes up; its child is what cards look at
    engine::Ref<engine::Transform> supriseBox;
    engine::Ref<engine::Model> boxBody, boxLid;
    engine::Ref<engine::SceneObject> shine;  // while cards fly in

    BOOST_DESCRIBE_CLASS(WorkbenchController, (shopfloor::FurnitureInteract), (), (),
                         (vcam, toyCarCardSpawnPoints, boxPoint, supriseBox, boxBody, boxLid, shine))
};

}  // namespace shopfloor
