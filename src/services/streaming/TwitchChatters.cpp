/*
 * Brings viewers into the shop: their names go to customers, their cheers bring gift boxes, and a
 * chat command can raise a customer boost. Names wait in queues, one for each tier, filled by
 * HandleBitEvent and AskWhoIsThere and emptied by GetNextChatter and DeliverGifts. EachFrame feeds
 * chat messages to Heard, which counts the command. LoadSettings decides which of these are on.
 */
#include "services/streaming/TwitchChatters.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/net/Http.h"
#include "engine/object/object.h"
#include "engine/storage/KeyValues.h"
#include "world/day/WorldManager.h"

#include <nlohmann/json.hpp>

namespace services {

using namespace engine;

REGISTER_COMPONENT(TwitchChatters)

namespace {

Ref<TwitchChatters> instance;

// Cuts the name to 40 bytes, strips angle brackets and control characters, and drops it when
// nothing is left or the queue is full. The same name may wait more than once.
void Queue(std::deque<std::string>& waiting, std::string name, std::size_t most) {
    // Steps back while the first byte to be cut continues a UTF-8 letter. If a two-byte letter
    // fills bytes 39 and 40, length goes from 40 to 39 and the whole letter is left out.
    std::size_t length = std::min<std::size_t>(name.size(), 40);
    while (length < name.size() && (name[length] & 0xC0) == 0x80) --length;  // not within a letter
    name.resize(length);
    std::erase_if(name, [](char c) { return c == '<' || c == '>' || static_cast<unsigned char>(c) < ' '; });
    if (!name.empty() && waiting.size() < most) waiting.push_back(std::move(name));
}

/// The first thing that the first brand makes; null when there is none.
core::ProductScriptableObjects* FirstBox() {
    const auto* catalogue = core::ContainerManager::Instance();
    const auto& brands = catalogue->baseBrandsScriptableObjects->allBrandsDataList;
    if (brands.empty() || !brands.front()->brandsData.productsOwnedBrand) return nullptr;
    const auto& products = brands.front()->brandsData.productsOwnedBrand->productsOwnedBrandList;
    return products.empty() ? nullptr : products.front().Get();
}

}  // namespace

TwitchChatters* TwitchChatters::Instance() { return instance; }

void TwitchChatters::WhenCreated() {
    // A second one, as when its scene loads again, removes its own object, so the first keeps its
    // queues and its connection.
    if (instance) return Destroy(&Object());
    instance = this;
    World::Get().KeepThroughScenes(Object());
}

void TwitchChatters::WhenStarted() {
    LoadSettings();
    StartRoutine(DeliverGifts());
}

void TwitchChatters::LoadSettings() {
    NPCNamingActive = KeyValues::GetInt("TwitchNPCToogle") == 1;
    TwitchGiftBoxActive = KeyValues::GetInt("TwitchGiftBoxToogle") == 1;
    TwitchNPCBoostActive = KeyValues::GetInt("TwitchNPCBoostToogle") == 1;
    // An empty command is what switches the boost off in Heard.
    TwitchNPCBoostCommandText = TwitchNPCBoostActive ? KeyValues::GetText("TwitchNPCBoostCommand") : "";
    const int count = KeyValues::GetInt("TwitchNPCBoostCommandCount", -1);
    // A missing count, zero or a negative one becomes 100.
    NPCBoostCommandCount = count < 1 ? 100 : count;
    // The stored keys count from 1, the array from 0. A missing amount becomes -1, which
    // HandleBitEvent skips.
    for (std::size_t tier = 0; tier < TwitchNPCBit.size(); ++tier)
        TwitchNPCBit[tier] = KeyValues::GetInt("TwitchNPCBit" + std::to_string(tier + 1), -1);
}

// Names for customers

Chatter TwitchChatters::GetNextChatter() {
    // The highest tier is served first; ordinary chatters get a turn only when no cheerer waits.
    // Within a tier, the one who came first goes first.
    constexpr TwitchUserTier order[] = {TwitchUserTier::Bit5, TwitchUserTier::Bit4, TwitchUserTier::Bit3,
                                        TwitchUserTier::Bit2, TwitchUserTier::Bit1, TwitchUserTier::Normal};
    for (const TwitchUserTier tier : order) {
        std::deque<std::string>& waiting = chatters[static_cast<std::size_t>(tier)];
        if (waiting.empty()) continue;
        Chatter next{std::move(waiting.front()), tier};
        waiting.pop_front();
        return next;
    }
    // Nobody waits: the caller gets an empty Chatter.
    return {};
}

// Asks only when the ordinary queue has run dry and no earlier question is still running, so it
// may be called for each customer.
void TwitchChatters::FetchChatters() {
    if (IsLive() && !asking.IsRunning() && chatters[static_cast<std::size_t>(TwitchUserTier::Normal)].empty())
        asking = StartRoutine(AskWhoIsThere());
}

Routine TwitchChatters::AskWhoIsThere() {
    const std::string id = EncodeUrl(KeyValues::GetText("TwitchUserId"));
    const StreamingSettings& settings = *StreamingSettings::Find();
    const auto reply =
        SendHttp({.address = settings.apiAddress + "/helix/chat/chatters?broadcaster_id=" + id + "&moderator_id=" + id,
                  .headers = settings.Signed(token)});
    co_await reply;
    if (reply->Succeeded()) {
        const auto answer = nlohmann::json::parse(reply->Body());
        for (const auto& one : answer.at("data"))
            Queue(chatters[static_cast<std::size_t>(TwitchUserTier::Normal)], one.at("user_name"), mostWaiting);
    } else {
        LogError("Get Chatters Failed: ", reply->Status(), " / ", reply->Failure());
        // The routine goes on running during this wait, which keeps FetchChatters from starting
        // another.
        co_await Seconds(30);  // not for each customer anew
    }
}

// Cheers

void TwitchChatters::HandleBitEvent(const std::string& viewer, int bits) {
    LogInfo("Bit received. User: ", viewer, " | BitAmount?: ", bits);
    // Only what a tier is worth counts, to the bit.
    const auto tierOf = [&](std::size_t first) {
        // Gives the first tier with exactly this amount, or the size of the array for none. With
        // tiers of 100 and 500, a cheer of 499 finds nothing.
        for (std::size_t tier = first; tier < TwitchNPCBit.size(); ++tier)
            if (TwitchNPCBit[tier] != -1 && TwitchNPCBit[tier] == bits) return tier;
        return TwitchNPCBit.size();
    };
    if (const std::size_t tier = tierOf(0); NPCNamingActive && tier < TwitchNPCBit.size())
        Queue(chatters[tier], viewer, mostWaiting);
    // Gifts start at the second tier, so the smallest cheer only gives a name. One cheer may fill
    // both queues.
    if (const std::size_t tier = tierOf(1); TwitchGiftBoxActive && tier < TwitchNPCBit.size())
        Queue(giftChatters[tier], viewer, mostWaiting);
}

// Looks every 5 seconds and serves one tier a round, the lowest that has somebody waiting. If the
// tiers at index 1 and 3 both wait, the first round raises events with 2 products, the next with
// 10. While there is no WorldManager, the gifts stay queued.
Routine TwitchChatters::DeliverGifts() {
    constexpr int products[] = {0, 2, 5, 10, 20};
    while (true) {
        co_await Seconds(5);
        if (!TwitchGiftBoxActive || !world::WorldManager::Instance()) continue;
        for (std::size_t tier = 1; tier < giftChatters.size(); ++tier) {
            if (giftChatters[tier].empty()) continue;
            if (!lastBoxData) lastBoxData = FirstBox();
            // The queue is emptied before the events go out, so a name added meanwhile waits for a
            // later round. Tiers are counted from 1 in the event.
            for (const std::string& viewer : std::exchange(giftChatters[tier], {}))
                giftBoxEvent.Raise(viewer, products[tier], static_cast<int>(tier) + 1);
            break;
        }
    }
}

// The chat

void TwitchChatters::Join(const std::string& login, const std::string& accessToken) {
    token = accessToken;
    chat.Activate(login, accessToken);
}

// Names already queued stay and can still be given to customers.
void TwitchChatters::Leave() {
    token.clear();
    chat.Deactivate();
}

void TwitchChatters::EachFrame() {
    // What is written while the menu is shown waits for the shop.
    if (std::string message; world::WorldManager::Instance() && chat.Read(message)) Heard(message);
}

void TwitchChatters::Heard(const std::string& message) {
    // The whole message has to equal the command, capitals and spaces included.
    if (TwitchNPCBoostCommandText.empty() || message != TwitchNPCBoostCommandText) return;
    if (++TwitchNPCBoostCommandCounter < NPCBoostCommandCount) return;
    // Counting starts anew even when today's boost has been used up.
    TwitchNPCBoostCommandCounter = 0;
    const int today = world::WorldManager::Instance()->totalDays;
    // Remembers today and compares it with the day of the last boost, so the event comes at most
    // once a game day. With a count of 3, the third command raises it; the sixth on the same day
    // doesn't.
    if (std::exchange(NPCBoostGameActiveDay, today) != today) customerSpawnBoostEvent.Raise();
}

}  // namespace services
