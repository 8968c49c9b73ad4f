#pragma once

#include "services/OpenableBoxCountInfoUI.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"
#include "ui/CrosshairManagerUI.h"
#include "ui/KeyboardUI.h"
#include "ui/PauseMenuUI.h"
#include "ui/PlayerTopInfoUI.h"

namespace ui {

/// Where the other parts of the game find the screens that lie over the play view. None in the main menu.
class PlayerUIManager : public engine::Component {
public:
    static PlayerUIManager* Instance() { return instance; }

    engine::Ref<PlayerTopInfoUI> playerTopInfoUI;
    engine::Ref<CrosshairManagerUI> crossHairManagerUI;
    engine::Ref<PauseMenuUI> pauseMenuUI;
    engine::Ref<KeyboardUI> keyboardUI;
    engine::Ref<services::OpenableBoxCountInfoUI> openableBoxCountInfoUI;
    engine::Ref<shopfloor::ProductPriceChangeUI> productPriceChangeUI;

    /// The top bar by itself, or with the crosshair.
    void TopInfoUiOpenOrClose(bool open);
    void TopInfoUiOpenOrClose(bool open, bool showCrosshair);

protected:
    void WhenCreated() override;

private:
    static inline engine::Ref<PlayerUIManager> instance;

    BOOST_DESCRIBE_CLASS(PlayerUIManager, (engine::Component),
                         (playerTopInfoUI, crossHairManagerUI, pauseMenuUI, keyboardUI, openableBoxCountInfoUI,
                          productPriceChangeUI),
                         (), ())
};

}  // namespace ui
