#pragma once

#include "engine/object/Component.h"

namespace ui {

/// The game's pages outside of it; their addresses stand in the game settings.
enum class GamePage { Store, Discord, WebSite, X, Youtube, Tiktok, Facebook, Instagram };
BOOST_DESCRIBE_ENUM(GamePage, Store, Discord, WebSite, X, Youtube, Tiktok, Facebook, Instagram)

/// Makes the button beside it open one of the game's pages in the player's browser. A page without an address has no
/// button.
class LinkButton : public engine::Component {
public:
    GamePage page = GamePage::WebSite;

protected:
    void WhenStarted() override;

private:
    void Open();

    BOOST_DESCRIBE_CLASS(LinkButton, (engine::Component), (page), (), ())
};

}  // namespace ui
