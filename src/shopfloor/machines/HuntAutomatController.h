#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/time/Routine.h"
#include "engine/ui/ui.h"
#include "player/Seat.h"
#include "shopfloor/areas/PlacePoints.h"
#include "shopfloor/machines/machineParts.h"

namespace shopfloor {

/// The card automat in the town: for a few dollars one of the cards behind its glass falls down. It is filled anew
/// every morning, with cars of any series.
class HuntAutomatController : public player::Seat, public core::ISaveableComponent {
public:
    int usePrices = 25;  // dollars for one play

    void Buy();
    void GiveTheCar();
    void FillVendingShelf();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void OnSeated() override;
    void OnLeft() override;
    bool CanSit() override { return !needLevelForInteract || IsLevelRequired(); }
    bool CanLeave() const override { return state == State::Ready || state == State::Taken; }
    core::ScreenWishes Wishes() const override { return {.hud = core::Hud::TopBar}; }

private:
    struct AutomatLine {
        engine::Ref<core::ProductScriptableObjects> car;  // none: the line is empty
        engine::Ref<engine::SceneObject> pack;
    };
    enum class State { Idle, Ready, Falling, Coming, Won, Taken };

    void Hang(AutomatLine& line, core::ProductScriptableObjects& car);
    std::vector<AutomatLine*> FullLines();
    engine::Routine Play(engine::Ref<core::ProductScriptableObjects> car, bool isNew);
    engine::Routine Fall(engine::Ref<core::ProductScriptableObjects> car, bool isNew);
    void Enter(State next);  // and shows what belongs to it

    State state = State::Idle;
    std::vector<AutomatLine> lineController;
    engine::Ref<engine::SceneObject> lastObject;  // the card on its way to the player

    engine::Ref<collection::VendingMachineRarityDataSO> vendingMachineRarityData;
    shopfloor::PlacePointData lines;
    engine::Ref<engine::Transform> jumpTransform, packMoveTransform, showTransform;
    engine::Ref<engine::SceneObject> lightPoint, pricesInfoCanvas, bgAlpha, newImage;
    engine::Ref<engine::Button> playButton, exitButton, carTradeButton;
    engine::Ref<engine::Surface> pricesImage;
    engine::Ref<engine::RarityTag> rarityTag;
    engine::Ref<engine::Label> pricesText;
    engine::Ref<engine::Model> lamps;

    BOOST_DESCRIBE_CLASS(HuntAutomatController, (player::Seat), (usePrices, Buy, GiveTheCar, FillVendingShelf), (),
                         (vendingMachineRarityData, lines, jumpTransform, packMoveTransform, showTransform, lightPoint,
                          pricesInfoCanvas, bgAlpha, newImage, playButton, exitButton, carTradeButton, pricesImage,
                          rarityTag, pricesText, lamps))
};

}  // namespace shopfloor
