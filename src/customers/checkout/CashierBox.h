#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"

#include <vector>

namespace customers {

class CashierBox;
class CashierManager;

/// A note or a coin on the mat.
class CashierMoney : public engine::Component {
public:
    engine::Ref<CashierBox> ConnectedCashierBox;  // where it came from

private:
    BOOST_DESCRIBE_CLASS(CashierMoney, (engine::Component), (), (), ())
};

/// A tray of the drawer, with one kind of notes or coins. What is taken from it piles up at its own place on the mat.
class CashierBox : public engine::Component {
public:
    engine::Ref<engine::Label> infoText;

    float MoneyAmount() const { return moneyAmount; }
    void SpawnMoney();      // one more onto the mat
    void TakeMoneyClick();  // the last one back
    void Clear();           // everything back, at once

protected:
    void WhenCreated() override;

private:
    float moneyAmount = 1;  // dollars that one piece is worth
    bool isPaper = false;
    engine::Ref<engine::Template> money;
    engine::Ref<CashierManager> _manager;
    engine::Ref<engine::Transform> moveTransform;               // its place on the mat
    std::vector<engine::Ref<engine::SceneObject>> managerList;  // that lie there

    BOOST_DESCRIBE_CLASS(CashierBox, (engine::Component), (infoText), (), (moneyAmount, isPaper, money))
};

}  // namespace customers
