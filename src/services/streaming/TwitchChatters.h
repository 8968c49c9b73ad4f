#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/time/Routine.h"
#include "services/streaming/TwitchChatReader.h"

#include <array>
#include <deque>

namespace services {

enum class TwitchUserTier { Bit1, Bit2, Bit3, Bit4, Bit5, Normal };
BOOST_DESCRIBE_ENUM(TwitchUserTier, Bit1, Bit2, Bit3, Bit4, Bit5, Normal)

/// A viewer whose name the next customer bears.
struct Chatter {
    std::string name;  // empty: nobody waits
    TwitchUserTier tier = TwitchUserTier::Normal;
};

/// Through this a live stream reaches the shop: viewers who wait for a customer to bear their name, or for their gift
/// to be delivered, and the command with which the chat calls a crowd. It stays for the whole run of the program.
class TwitchChatters : public engine::Component {
public:
    static TwitchChatters* Instance();
    static inline engine::Event<> customerSpawnBoostEvent;            // the chat has called a crowd
    static inline engine::Event<std::string, int, int> giftBoxEvent;  // the viewer, how many products, their stars

    bool NPCNamingActive = false, TwitchGiftBoxActive = false, TwitchNPCBoostActive = false;
    std::array<int, 5> TwitchNPCBit{-1, -1, -1, -1, -1};  // what a cheer of each tier is worth; -1: there is none
    std::string TwitchNPCBoostCommandText;                // "!shop"; empty: none
    int NPCBoostCommandCount = 100;
    engine::Ref<core::ProductScriptableObjects> lastBoxData;  // what gifts hold: the box that was opened last

    Chatter GetNextChatter();
    /// Asks who is in the chat, unless somebody waits already.
    void FetchChatters();
    void HandleBitEvent(const std::string& viewer, int bits);

    /// From now on the player streams, with this account.
    void Join(const std::string& login, const std::string& accessToken);
    void Leave();
    bool IsLive() const { return !token.empty(); }
    /// The player's choices, as they are stored.
    void LoadSettings();

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;

private:
    static constexpr std::size_t mostWaiting = 500;  // in each queue; nobody floods the game

    engine::Routine DeliverGifts();
    engine::Routine AskWhoIsThere();
    void Heard(const std::string& message);

    std::array<std::deque<std::string>, 6> chatters;      // by tier
    std::array<std::deque<std::string>, 5> giftChatters;  // by tier; the first earns none
    std::string token;
    TwitchChatReader chat;
    int TwitchNPCBoostCommandCounter = 0, NPCBoostGameActiveDay = -1;
    engine::RoutineRef asking;

    BOOST_DESCRIBE_CLASS(TwitchChatters, (engine::Component), (), (), ())
};

}  // namespace services
