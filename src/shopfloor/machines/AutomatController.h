#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/time/Routine.h"
#include "player/Seat.h"
#include "shopfloor/areas/PlacePoints.h"
#include "shopfloor/carry/IUsedFurniture.h"
#include "shopfloor/furniture/FurnitureInteract.h"
#include "shopfloor/machines/WorkbenchUI.h"
#include "shopfloor/machines/machineParts.h"

namespace shopfloor {

/// The car bank: a machine in the shop that keeps spare cars of one rarity behind glass. Whoever empties it gets a
/// ribbon box for every ten of them, and the rest back into the collection.
class AutomatController : public player::SeatAt<shopfloor::FurnitureInteract>,
                          public shopfloor::IUsedFurniture,
                          public ICardMachine,
                          public core::ISaveableComponent {
public:
    static constexpr int BOX_CAR_COUNT = 50;  // cars that it holds

    void OnHoverStart(player::ICharacter& character) override;
    void OnHoverEnd(player::ICharacter& character) override;
    void OnInteractThirdButton(player::ICharacter& character) override;

    void Exit() override { Close(); }
    void PackButtonClick(core::RarityValue rarity, int packCount, int keep) override;
    void PayOut();
    bool IsInUse() const override { return !dataPackList.empty(); }

    SaveList SaveMembers() override { return {dataPackList}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenStarted() override;
    void EachFrame() override;
    void ReadKeys() override;
    void OnSeated() override;
    void OnLeft() override;

private:
    core::ProductScriptableObjects& Car(int index) const;
    engine::Routine DriveIn(int first, int last);
    void ShowPackAt(int place);
    void ShowCount();
    void SetFillAmount(float target, float maxValue, float duration);
    void Clear();

    std::vector<int> dataPackList;  // the cars in it, as they came
    std::vector<engine::Ref<engine::SceneObject>> packs;
    engine::RoutineRef feeding;
    engine::Ref<player::ICharacter> characterLocal;  // who looks at it

    shopfloor::PlacePointData places;  // behind the glass; what comes after them isn't seen
    engine::Ref<engine::Transform> entrance, cartonPlace;
    engine::Ref<engine::Model> lamps;
    engine::Ref<engine::UiImage> fillImage;
    engine::Ref<engine::SceneObject> automatInfoObject;
    engine::Ref<engine::Label> countText, infoText;
    engine::Ref<engine::RarityTag> infoRarity;

    BOOST_DESCRIBE_CLASS(AutomatController, (player::SeatAt<shopfloor::FurnitureInteract>), (), (),
                         (places, entrance, cartonPlace, lamps, fillImage, automatInfoObject, countText, infoText,
                          infoRarity))
};

}  // namespace shopfloor
