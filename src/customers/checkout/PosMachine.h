#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

#include <vector>

namespace customers {

class CashierManager;

/// The card terminal. It comes up before the player's eyes, who types the sum on it or on the keyboard.
class PosMachine : public engine::Component {
public:
    static constexpr int point = 10, backspace = 11;

    void MovePosPosition(double total);
    void ComeBackMovePosPosition();

    void CallNumberPos(int key);  // 0 to 9, or one of those above
    void ClearResult();
    void Approval();

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void HandleKeyboardInput();
    void Show();
    void MoveTo(engine::Transform& parent);

    engine::Ref<CashierManager> cashierManager;
    engine::Ref<engine::Transform> posTransfromStartPosition, posTransfromPosition;  // at rest, in use
    engine::Ref<engine::SceneObject> posCamera, creditCard;
    engine::Ref<engine::Label> numberText, totalText;
    std::vector<engine::Ref<engine::Button>> keys;  // as CallNumberPos counts them
    std::string currentInput;
    bool posActive = false;

    BOOST_DESCRIBE_CLASS(PosMachine, (engine::Component), (ClearResult, Approval), (),
                         (cashierManager, posTransfromStartPosition, posTransfromPosition, posCamera, creditCard,
                          numberText, totalText, keys))
};

}  // namespace customers
