#pragma once

#include "shopfloor/carry/IUsedFurniture.h"
#include "shopfloor/furniture/FurnitureInteract.h"

namespace customers {

class CashierController;

/// The player sits down at the till, or moves it while nobody stands at it.
class CashierInteract : public shopfloor::FurnitureInteract, public shopfloor::IUsedFurniture {
public:
    void OnHoverStart(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;
    /// After a change at the till: what can be done with it now.
    void UpdateButtons();
    /// The only till isn't packed up, nor one with somebody at work.
    bool IsInUse() const override;

protected:
    void WhenStarted() override;

private:
    engine::Ref<CashierController> cashier;

    BOOST_DESCRIBE_CLASS(CashierInteract, (shopfloor::FurnitureInteract), (), (), ())
};

}  // namespace customers
