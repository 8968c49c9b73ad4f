/*
 * Ties a button to one of the addresses in the game settings. About turns the page into a pointer
 * to the member and a note; WhenStarted uses the pointer to see whether there is an address at
 * all, and Open reads it at the click.
 */
#include "ui/LinkButton.h"

#include "core/GAFerrow.h"
#include "core/GameSettings.h"
#include "engine/data/describe.h"
#include "engine/net/Desktop.h"
#include "engine/ui/Button.h"
#include "ui/MessageDisplayerUI.h"

namespace ui {

using core::GameSettings;

REGISTER_COMPONENT(LinkButton)

namespace {

struct Page {
    // Points to the member instead of holding the text, so About needs no settings object.
    std::string GameSettings::*address;
    const char* note;  // for the analytics
};

Page About(GamePage page) {
    switch (page) {
        case GamePage::Store:
            return {&GameSettings::steamGameUrl, "OpenWhiteList"};
        case GamePage::Discord:
            return {&GameSettings::discordUrl, "OpenDiscord"};
        case GamePage::WebSite:
            return {&GameSettings::socialUrl, "OpenWebSite"};
        case GamePage::X:
            return {&GameSettings::twitterUrl, "OpenX"};
        case GamePage::Youtube:
            return {&GameSettings::youtubeUrl, "OpenYoutube"};
        case GamePage::Tiktok:
            return {&GameSettings::tiktokUrl, "OpenTiktok"};
        case GamePage::Facebook:
            return {&GameSettings::facebookUrl, "OpenFacebook"};
        case GamePage::Instagram:
            return {&GameSettings::instagramUrl, "Mobile: OpenInstagram"};
    }
    // Reached only by a value outside the enum, such as a number cast to it.
    return {&GameSettings::socialUrl, "OpenWebSite"};
}

}  // namespace

void LinkButton::WhenStarted() {
    const GameSettings* settings = GameSettings::Instance();
    // Open is hooked up only past this line, and relies on the settings found here.
    if (!settings || (settings->*About(page).address).empty()) return Object().SetActive(false);
    Need<engine::Button>().onClick.Add(this, &LinkButton::Open);
}

void LinkButton::Open() {
    const auto [address, note] = About(page);
    if (!engine::OpenInBrowser(GameSettings::Instance()->*address)) MessageDisplayerUI::Refuse("MainMenu/noBrowser");
    // Sent whether or not a browser opened: it counts clicks.
    core::GAFerrow::SendEvent(note);
}

}  // namespace ui
