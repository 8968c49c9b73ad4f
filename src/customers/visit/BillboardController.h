#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "player/Interactable.h"

namespace customers {

/// A board in town that the shop can rent for some days. With its name there, customers come faster.
class BillboardController : public player::Interactable, public core::ISaveableComponent {
public:
    bool HasAds() const { return hasAds; }
    void OnInteract(player::ICharacter& character) override;

    SaveList SaveMembers() override { return {hasAds, adsEndDay}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void OnNextDayStarted();
    void SetAds(bool on);

    int adPrice = 350;    // dollars
    int adsTime_Day = 3;  // from today on
    bool hasAds = false;
    int adsEndDay = 0;  // it is over on that morning
    engine::Ref<engine::Label> priceText, durationText;
    engine::Ref<engine::Group> offer, campaign;  // the words of both sides

    BOOST_DESCRIBE_CLASS(BillboardController, (player::Interactable), (adPrice, adsTime_Day), (),
                         (priceText, durationText, offer, campaign))
};

}  // namespace customers
