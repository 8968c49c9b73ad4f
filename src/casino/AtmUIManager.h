#pragma once

#include "engine/object/object.h"
#include "engine/ui/Label.h"

#include <array>

namespace casino {

/// The pages of the bank on the cash machine. They show what the player's record says, and change nothing.
class AtmUIManager : public engine::Component {
public:
    /// Whether the buttons can be used. Both ways lead home.
    void Switch(bool on);
    void GotoHome() { Show(homePage, true); }
    void WalletButtonClicked();
    void CreditScreenOpen();
    void InstallmentScreenOpen();

protected:
    void WhenStarted() override { Switch(false); }

private:
    struct Credit {
        engine::Ref<engine::Label> CreditLabel, moneyText;
        BOOST_DESCRIBE_CLASS(Credit, (), (CreditLabel, moneyText), (), ())
    };
    void Show(engine::SceneObject* page, bool isHome = false);
    void ShowMessage(const char* entry);

    engine::Ref<engine::SceneObject> homeButton, quitButton, homePage, moneyPanel, creditPanel, messagePanel;
    engine::Ref<engine::Label> bankofMoney, message;
    std::vector<Credit> credits;

    BOOST_DESCRIBE_CLASS(AtmUIManager, (engine::Component),
                         (GotoHome, WalletButtonClicked, CreditScreenOpen, InstallmentScreenOpen), (),
                         (homeButton, quitButton, homePage, moneyPanel, creditPanel, messagePanel, bankofMoney, message,
                          credits))
};

}  // namespace casino
