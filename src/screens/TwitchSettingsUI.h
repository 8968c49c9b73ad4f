#pragma once

#include "engine/ui/ui.h"

namespace ui {
class PanelUI;
}

namespace screens {

/// Live streaming in the main menu: signing in, and what viewers may do in the shop. Gone while the game has no account
/// with a streaming platform.
class TwitchSettingsUI : public engine::Component {
public:
    void TwitchLoadSettings();  // opens the panel
    void TwitchSaveSettings();  // keeps what was chosen, and closes it

protected:
    void WhenStarted() override;
    void WhenCreated() override;

private:
    void ShowAccount();

    engine::Ref<ui::PanelUI> twitchSettingsPanel;
    engine::Ref<engine::Button> twitchButton;  // opens it
    engine::Ref<engine::Button> twitchLoginButton, twitchLogoutButton, sendBidButton, saveButton;
    engine::Ref<engine::Label> twitchUserNameText;
    engine::Ref<engine::Toggle> twitchNPCToggle, twitchGiftBoxToggle, twitchNPCBoostToggle;
    engine::Ref<engine::TextField> twitchNPCBoostCommand, twitchNPCBoostCommandCount;
    engine::Ref<engine::Label> thresholds;
    engine::Ref<engine::SceneObject> choices;  // only for who is signed in

    BOOST_DESCRIBE_CLASS(TwitchSettingsUI, (engine::Component), (TwitchLoadSettings, TwitchSaveSettings), (),
                         (twitchSettingsPanel, twitchButton, twitchLoginButton, twitchLogoutButton, sendBidButton,
                          saveButton, twitchUserNameText, twitchNPCToggle, twitchGiftBoxToggle, twitchNPCBoostToggle,
                          twitchNPCBoostCommand, twitchNPCBoostCommandCount, thresholds, choices))
};

}  // namespace screens
