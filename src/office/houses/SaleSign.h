#pragma once

#include "engine/base/Money.h"
#include "engine/ui/Label.h"
#include "player/Interactable.h"

namespace office {

/// A sign before a house that is for sale, with its price of the day. Whoever has the money and says yes buys the
/// house.
class PurhasableSaleSign : public player::Interactable {
public:
    bool TryPurchase();
    void UpdatePriceText(float price);  // rounded up to whole dollars
    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    engine::Money Price() const;
    void Refresh();

    int houseNo = 0;
    engine::TextEntry offer;  // what is for sale
    engine::Ref<engine::Label> priceText;

    BOOST_DESCRIBE_CLASS(PurhasableSaleSign, (player::Interactable), (TryPurchase), (), (houseNo, offer, priceText))
};

/// Beside a house's Door: keeps it locked until the player has bought the house.
class HouseDoorHelper : public engine::Component {
public:
    void LockDoor();

protected:
    void WhenCreated() override;

private:
    void SetDoorInteractable();

    int houseNo = 0;

    BOOST_DESCRIBE_CLASS(HouseDoorHelper, (engine::Component), (LockDoor), (), (houseNo))
};

}  // namespace office
