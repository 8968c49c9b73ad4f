#pragma once

#include "core/Singletons.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/Surface.h"
#include "engine/ui/UiImage.h"

namespace casino {

/// Says what a game of the casino has brought or cost, for three seconds. Every game calls it once it is settled.
class CasinoUIManager : public core::pinnacrest::Singleton<CasinoUIManager> {
public:
    bool onlinePlayer = false;  // somebody sits at a game; otherwise nothing is shown

    /// Above 0: won. The latest is the one that shows. Only who gets more than the stake is cheered.
    void ShowMoneyStatur(int money, int stake = 0);
    void ScaleDown();

private:
    /// How a result looks.
    struct Look {
        std::string icon, plate;
        engine::ThemeColor border, color;
        engine::SoundClip sound;
        BOOST_DESCRIBE_CLASS(Look, (), (icon, plate, border, color, sound), (), ())
    };
    Look win, gotBack, lose;
    engine::Ref<engine::PanelMotion> uiGroup;
    engine::Ref<engine::Surface> frame;
    engine::Ref<engine::UiImage> changeImage;
    engine::Ref<engine::Label> moneyText;

    BOOST_DESCRIBE_CLASS(CasinoUIManager, (engine::Component), (), (),
                         (win, gotBack, lose, uiGroup, frame, changeImage, moneyText))
};

}  // namespace casino
