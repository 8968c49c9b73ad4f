#pragma once

#include "customers/checkout/CashierBox.h"
#include "customers/checkout/CustomerMoney.h"
#include "engine/ui/PanelMotion.h"

#include <optional>

namespace customers {

class PosMachine;

/// How the customer at the front pays: in cash, for which change from the drawer is laid on the mat, or by card, for
/// which the sum is typed into the terminal.
class CashierManager : public engine::Component {
public:
    std::optional<CustomerMoneyType> taken;    // from the customer; none: nothing yet
    float due = 0;                             // dollars: the change, or what the card is charged with
    float moneyAmount = 0;                     // on the mat, or typed
    engine::Ref<engine::Transform> changeMat;  // with a place for each tray

    void Take(CustomerMoneyType type, double total);
    bool IsExact() const { return taken && moneyAmount == due; }
    bool IsAccepted() const;
    /// What brings the right sum nearer: a tray of the drawer, the mat while too much lies there, or the terminal.
    const engine::Component* NextForSum() const;

    void UpdateDeskMoney(float change);
    /// Everything back to its place, for the next customer.
    void CompletedCustomer();

private:
    void CashierOpen(int offered, double total);
    void CashierClose();
    void ScreenColor();

    std::vector<engine::Ref<CashierBox>> cashiers;  // the trays
    engine::Ref<engine::Transform> cashierShelf;    // the drawer
    engine::Ref<engine::SceneObject> moneysCam;
    engine::Ref<engine::PanelMotion> cashierUI;  // the sums
    engine::Ref<engine::Label> takeMoneyText, totalMoneyText, changeMoneyText, moneyText;
    engine::Ref<engine::SceneObject> right;  // marks the right sum
    engine::Ref<PosMachine> posManager;

    BOOST_DESCRIBE_CLASS(CashierManager, (engine::Component), (changeMat), (),
                         (cashiers, cashierShelf, moneysCam, cashierUI, takeMoneyText, totalMoneyText, changeMoneyText,
                          moneyText, right, posManager))
};

}  // namespace customers
