#pragma once

#include "collection/BrandRarityProfileSO.h"
#include "engine/data/Template.h"
#include "markets/ToyCarsPackInteractable.h"

namespace markets {

/// Sells toy cars on their cards, one at each of its places. The player looks at one at a time; E buys it, T lets go of
/// it. Base of the hunt house and of the trader on the black market.
class PackSeller : public engine::Component {
public:
    using Pack = engine::Ref<ToyCarsPackInteractable>;

    std::vector<Pack> createPackages;  // that are there, also the one in the player's hand
    Pack handCar;                      // that one, or none

    void Take(ToyCarsPackInteractable& pack);

protected:
    void EachFrame() override;  // an override calls this first

    /// `lucky`: it is one of the three that are worth holding one's breath for.
    ToyCarsPackInteractable& CreatePack(engine::Transform& place, bool lucky = false);
    /// Everything vanishes, from the player's hand, too.
    void ClearCreatePackages();

    virtual void WhenTaken() = 0;             // opens its screen by way of OpenScreens.h
    virtual engine::Money Price() const = 0;  // of the pack in the hand
    virtual void LetGo() = 0;                 // of that pack: calls LeavePackage
    virtual void Buy();
    virtual void LeavePackage();  // the hand is empty again

private:
    engine::Ref<collection::VendingMachineRarityDataSO> huntHouseDataPossibility;
    engine::Ref<engine::Template> productToyCar;
    engine::Vec3 handPlace{0, -0.24f, 0.5f}, handTurn{0, 180, 0};  // see ToyCarsPackInteractable::ComeToHand
    engine::TextEntry letGoText;                                   // what T does, for the key prompts
    float lookTime = 0.35f;  // seconds until E buys: the same key has just taken it, and may have been pressed twice
    double buyableFrom = 0;

    BOOST_DESCRIBE_CLASS(PackSeller, (engine::Component), (), (),
                         (huntHouseDataPossibility, productToyCar, handPlace, handTurn, letGoText, lookTime))
};

}  // namespace markets
