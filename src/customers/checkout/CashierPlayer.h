#pragma once

#include "engine/input/InputAction.h"
#include "engine/physics/physics.h"
#include "player/Character.h"

namespace shopfloor {
class ProductsInfoBase;
}

namespace customers {

class CashierController;

/// The player at a till: points at goods, at what the customer pays with and at the drawer, and clicks. One of the
/// player's modules.
class CashierPlayer : public player::CharacterBehaviour {
public:
    void PlayerEnteredCashier(CashierController& till);
    void PlayerExitOnCashier();
    /// Completes the sale if the change on the mat, or the sum on the terminal, is right.
    void PosCheckOut();

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    engine::Component* Aim() const;
    void PointAt(engine::Component* thing);
    void Highlight(engine::Component& thing, bool on) const;
    void Click(engine::Component& thing);
    void ExplainTakingBack() const;
    void ShowPrompts();

    engine::Ref<engine::InputAction> scanInput, completeInput;
    engine::LayerMask cashierRayMask;
    engine::Ref<CashierController> cashierBase;
    engine::Ref<engine::Component> pointedAt;
    double lastButtonDownTime = 0;  // game time before which no click counts
    std::string shownPrompt;        // what a click does now
    bool shownReady = false;

    BOOST_DESCRIBE_CLASS(CashierPlayer, (player::CharacterBehaviour), (), (),
                         (scanInput, completeInput, cashierRayMask))
};

}  // namespace customers
