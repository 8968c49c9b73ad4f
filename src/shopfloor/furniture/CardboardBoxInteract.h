#pragma once

#include "core/effects/PoolableObject.h"
#include "shopfloor/furniture/FurnitureInteract.h"

namespace shopfloor {

class FurnitureOpener;

/// A package with furniture in it: it can be taken up, and sold for half of what the furniture costs.
class CardboardBoxInteract : public FurnitureInteract, public core::IPoolObjectReset {
public:
    int sellPrice = 0;  // dollars

    void OnInteractThirdButton(player::ICharacter& character) override;
    void UpdateSellInfo();
    engine::Phrase GetSellButtonText() const;
    /// False, and nothing happens, right after another sale: a double click sells one package.
    bool SellFurniture();
    void ResetWhenSendingPool() override;

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void ReadKeys() override;

private:
    engine::Ref<FurnitureOpener> cardboardOpener;

    BOOST_DESCRIBE_CLASS(CardboardBoxInteract, (FurnitureInteract), (), (), ())
};

}  // namespace shopfloor
