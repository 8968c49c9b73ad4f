/*
 * Plays the shop against a streaming platform made of three local servers: one for web requests,
 * one for events over a websocket and one for chat. The fixture points the game's settings at
 * them, and SignIn() walks through the browser login until all three connections are in use. After
 * that a test speaks through a Line, runs frames until the game has reacted, and looks at the shop
 * or at what the Line has heard. The servers work on threads of their own, so a Line guards its
 * texts with a mutex and its flags are atomic.
 */
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/data/Scenes.h"
#include "engine/net/net.h"
#include "engine/storage/KeyValues.h"
#include "engine/ui/UiImage.h"
#include "services/streaming/TwitchChatters.h"
#include "services/streaming/TwitchIntegration.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/delivery/TruckManager.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/StandIn.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>

#include <mutex>

using namespace engine;
using namespace engine::net;
using testing::HasSubstr;
using testing::Not;

namespace services {
namespace {

/// One of the platform's lines to the game: what it says there, and what it has heard.
class Line {
public:
    std::atomic<int> callers = 0;
    std::atomic<bool> hangUp = false;

    void Say(const std::string& text) {
        const std::lock_guard lock(mutex);
        toSay.push_back(text);
    }
    std::string Heard() {
        const std::lock_guard lock(mutex);
        return heard;
    }
    void Hear(const std::string& text) {
        const std::lock_guard lock(mutex);
        // The newline ends what one read or one request has brought; it isn't part of what the
        // game sent.
        heard += text + "\n";
    }
    /// Until either side hangs up.
    void Talk(tcp::socket& caller, const std::function<void(const std::string&)>& write) {
        for (char data[1000]; !hangUp;) {
            // Doesn't wait, so that the loop can also send and notice hangUp. A length of 0 means
            // that the game has closed the connection, a negative one that nothing has come yet.
            // On the websocket these are the raw bytes of its frames.
            const ssize_t length = recv(caller.native_handle(), data, sizeof data, MSG_DONTWAIT);
            if (length == 0) return;
            if (length > 0) Hear(std::string(data, static_cast<std::size_t>(length)));
            std::vector<std::string> texts;
            {
                // The texts are taken out under the lock and written after it, so a slow write
                // doesn't hold up Say() or Hear(). What is said while nobody is connected waits
                // for the next caller.
                const std::lock_guard lock(mutex);
                texts.swap(toSay);
            }
            for (const std::string& text : texts) write(text);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Used up by this one connection: the caller who comes next is talked to again. Without
        // this, the game's second attempt would be cut off at once.
        hangUp = false;
    }

private:
    std::mutex mutex;
    std::vector<std::string> toSay;
    std::string heard;
};

/// The shop on its first day, and a streaming platform on this machine.
class StreamingTest : public TestWorld, protected PretendedDesktop {
protected:
    StreamingTest() {
        Pretend("xdg-open");
        settings.clientId = "the-game";
        settings.redirectUri = "https://example.org/back";
        settings.identityAddress = settings.apiAddress = "http://127.0.0.1:" + web.Port();
        settings.eventsAddress = "ws://127.0.0.1:" + events.Port() + "/ws";
        settings.chatHost = "127.0.0.1";
        settings.chatPort = std::stoi(chat.Port());
        // Where nobody listens yet, the game still can, but no other program gets this port meanwhile.
        reserved.set_option(asio::socket_base::reuse_address(true));
        settings.listenerPort = reserved.local_endpoint().port();
        settings.firstPause = 0.1f;
        Scenes::Load("services");
        Scenes::Load("shop");
        RunSeconds(1, 0.1f);
    }
    ~StreamingTest() override {
        Loop::Reset();
        settings.clientId.clear();
        // Talk() ends when one side hangs up, so both lines are told to before the servers are
        // destroyed. The settings are a shared asset, which is why the client id goes too.
        eventLine.hangUp = chatLine.hangUp = true;
    }

    static TwitchChatters& Hub() { return *TwitchChatters::Instance(); }
    static TwitchIntegration& Account() { return *TwitchIntegration::Instance(); }
    static bool Logged(std::string_view text) {
        return std::ranges::any_of(RecentLog(),
                                   [&](const LogLine& line) { return line.text.find(text) != std::string::npos; });
    }
    /// Plays on, hardly any game time, until the network has brought something.
    static bool Comes(const std::function<bool()>& what) {
        return Waited([&] { return RunFrames(1, 0.001f), what(); });
    }

    /// What the page that the browser ends on says to the game.
    void Answer(const std::string& query) const {
        // The game itself is the server here and answers while frames run, so the reply has to be
        // waited for with Comes() and not by blocking.
        const auto reply = SendHttp({.address = "http://127.0.0.1:" + std::to_string(settings.listenerPort) + query});
        ASSERT_TRUE(Comes([&] { return reply->IsDone(); }));
    }
    void SignIn() {
        Account().OnTwitchLoginClicked();
        const std::string page = Called();
        // Plays the browser: the 32 characters after "&state=" come from the page that the game
        // opened and go back unchanged. The token travels encoded, and s%2Fecret has to arrive as
        // s/ecret.
        Answer("/?token=s%2Fecret&state=" + page.substr(page.find("&state=") + 7, 32));
        // Three connections get ready in no fixed order: the fifth cheer tier has come from the
        // web, the chat has been joined, and the first event session has been subscribed to. A
        // test that began earlier could speak to a line before the game listens.
        ASSERT_TRUE(Comes([&] {
            return Hub().TwitchNPCBit[4] == 10000 && chatLine.Heard().find("JOIN") != std::string::npos &&
                   webLine.Heard().find("session-1") != std::string::npos;
        }));
    }
    void Cheer(const std::string& viewer, int bits) {
        eventLine.Say(R"({"metadata":{"message_type":"notification"},"payload":{"event":{"user_name":")" + viewer +
                      R"(","bits":)" + std::to_string(bits) + "}}}");
    }
    /// The name over the next customer and a * for each star; empty when there is none.
    static std::string NextCustomer() {
        shopfloor::LinnetController::Instance()->customerShopSpawner->TrySpawnNewCustomer(0);
        SceneObject* plate = World::Get().FindDeep("Viewer");
        if (!plate) return "";
        std::string name = plate->GetComponentInChildren<Label>(true)->GetText();
        for (const auto* badge : plate->GetComponentsInChildren<UiImage>())
            name += badge->GetPicture() == "icon:star" ? "*" : "";
        // The plate has to be gone before the next call, or FindDeep() could find the old name
        // again.
        Destroy(plate);
        RunFrames(1);
        return name;
    }

    StreamingSettings& settings = *Assets::Find<StreamingSettings>("streaming");
    asio::io_context context;
    // Bound to port 0, so the system picks a free one. It doesn't listen; it just holds the number
    // for the game.
    tcp::socket reserved{context, {asio::ip::address_v4::loopback(), 0}};
    // Declared before the servers, whose handlers use them from other threads. Members are
    // destroyed in reverse order, so the servers go first.
    Line webLine, eventLine, chatLine;
    StandIn web{[this](tcp::socket caller) {
        beast::flat_buffer buffer;
        http::request<http::string_body> request;
        http::read(caller, buffer, request);
        const std::string target(request.target());
        webLine.Hear(target + " " + std::string(request["Authorization"]) + " " + request.body());
        http::response<http::string_body> reply(http::status::ok, 11);
        // The answers build on each other: cheer tiers are given for broadcaster 7 alone, the id
        // from the first answer. The login has capitals on purpose, as the chat is expected to be
        // joined in small letters. Any other request gets an empty 200.
        if (target == "/helix/users")
            reply.body() = R"({"data":[{"id":"7","display_name":"ShopStreamer","login":"ShopStreamer"}]})";
        else if (target.starts_with("/helix/bits/cheermotes?broadcaster_id=7"))
            reply.body() = R"({"data":[{"tiers":[{"min_bits":1},{"min_bits":100},{"min_bits":1000},{"min_bits":5000},
                               {"min_bits":10000},{"min_bits":100000}]}]})";
        else if (target.starts_with("/helix/chat/chatters")) reply.body() = R"({"data":[{"user_name":"quiet_one"}]})";
        reply.prepare_payload();
        http::write(caller, reply);
    }};
    StandIn events{[this](tcp::socket caller) {
        beast::websocket::stream<tcp::socket> socket(std::move(caller));
        socket.accept();
        // Queued here and sent by Talk(). The number counts the connections, so "session-2" in a
        // web request proves that the game subscribed again after a reconnect.
        eventLine.Say(R"({"metadata":{"message_type":"session_welcome"},"payload":{"session":{"id":"session-)" +
                      std::to_string(++eventLine.callers) + "\"}}}");
        eventLine.Talk(socket.next_layer(), [&](const std::string& text) { socket.write(asio::buffer(text)); });
    }};
    StandIn chat{[this](tcp::socket caller) {
        ++chatLine.callers;
        chatLine.Talk(caller, [&](const std::string& text) { asio::write(caller, asio::buffer(text + "\r\n")); });
    }};
};

TEST_F(StreamingTest, ACheerNamesTheNextCustomerAndSendsAGift) {
    SignIn();
    EXPECT_EQ(Account().Account(), "ShopStreamer");
    EXPECT_THAT(chatLine.Heard(), HasSubstr("PASS oauth:s/ecret\r\nNICK shopstreamer\r\nJOIN #shopstreamer\r\n"));
    EXPECT_THAT(webLine.Heard(), HasSubstr("/helix/eventsub/subscriptions Bearer s/ecret {\"condition\""));
    for (const LogLine& line : RecentLog()) EXPECT_THAT(line.text, Not(HasSubstr("s/ecret")));
    EXPECT_EQ(KeyValues::GetText("TwitchToken"), "");

    EXPECT_EQ(NextCustomer(), "");
    ASSERT_TRUE(Comes([&] { return webLine.Heard().find("/helix/chat/chatters") != std::string::npos; }));
    // The request is noted before its answer is written, so the names need a moment more to
    // arrive.
    RunSeconds(0.1f);
    eventLine.Say("{}");  // nobody stumbles over this
    Cheer("small_fan", 1);
    // 150 bits match none of the tiers 1, 100, 1000 and so on, and this name must not turn up
    // below. 1 bit is the first tier and gives one star, 100 is the second and gives two.
    Cheer("odd_fan", 150);
    Cheer("<b>big_fan</b>", 100);
    ASSERT_TRUE(Comes([&] { return Complained("Error while handling message"); }));
    // This cheer was said last on a line that keeps its order, so the earlier ones have arrived as
    // well.
    ASSERT_TRUE(Comes([] { return Logged("User: <b>big_fan"); }));

    const auto& orders = shopfloor::TruckManager::Instance()->truckOrdersHolder.ordersList;
    EXPECT_TRUE(orders.empty());
    RunSeconds(5);
    ASSERT_EQ(orders.size(), 1u);
    // The angle brackets are dropped, so a viewer's name can't bring markup into a label.
    EXPECT_EQ(orders[0].TwitchProductInfo->username, "bbig_fan/b");
    EXPECT_EQ(NextCustomer(), "bbig_fan/b**");
    EXPECT_EQ(NextCustomer(), "small_fan*");
    EXPECT_EQ(NextCustomer(), "quiet_one");

    RunSeconds(25, 0.1f);
    EXPECT_TRUE(orders.empty());
    int gifts = 0;
    for (const auto* box : World::Get().FindAll<shopfloor::ProductBoxController>())
        for (const auto* label : box->GetComponentsInChildren<Label>())
            if (label->GetText() == "bbig_fan/b") {
                ++gifts;
                EXPECT_EQ(box->GetComponentInChildren<shopfloor::PlaceableInteractInfoBox>()->placedProductsCount, 2);
            }
    EXPECT_EQ(gifts, 1);
}

TEST_F(StreamingTest, TheChatCallsOneCrowdADay) {
    SignIn();
    KeyValues::SetInt("TwitchNPCBoostToogle", 1);
    KeyValues::SetText("TwitchNPCBoostCommand", "!shop");
    KeyValues::SetInt("TwitchNPCBoostCommandCount", 3);
    Hub().LoadSettings();
    int crowds = 0;
    TwitchChatters::customerSpawnBoostEvent.Add(&Hub(), [&] { ++crowds; });
    const auto write = [&](std::initializer_list<const char*> messages) {
        for (const char* message : messages)
            chatLine.Say(":a!a@a.example.org PRIVMSG #shopstreamer :" + std::string(message));
        // The PONG shows that the messages before it have been handled. Heard() keeps what came
        // earlier, so each call needs a number of its own: here 4, 1, 3 and 5.
        chatLine.Say("PING :" + std::to_string(messages.size()));
        const std::string answer = "PONG :" + std::to_string(messages.size());
        ASSERT_TRUE(Comes([&] { return chatLine.Heard().find(answer) != std::string::npos; }));
    };
    // Two of the three calls that are needed; "!Shop" doesn't count, or the crowd would come
    // already.
    write({"!shop", "!Shop", "hello", "!shop"});
    EXPECT_EQ(crowds, 0);
    shopfloor::LinnetController& shop = *shopfloor::LinnetController::Instance();
    const int before = shop.customerReports.totalCustomerCount;
    write({"!shop"});
    EXPECT_EQ(crowds, 1);
    RunSeconds(6);
    EXPECT_EQ(shop.customerReports.totalCustomerCount, before) << "they wait for the shop to open";
    shop.marketOpenStatus = shopfloor::MarketOpenStatus::Open;
    RunSeconds(6);
    EXPECT_EQ(shop.customerReports.totalCustomerCount, before + 50);
    write({"!shop", "!shop", "!shop"});
    EXPECT_EQ(crowds, 1) << "once a day";
    ++world::WorldManager::Instance()->totalDays;
    // The two empty messages make the number 5. With 3 the PONG of the previous call would be
    // found, and the check could run too early.
    write({"!shop", "!shop", "!shop", "", ""});
    EXPECT_EQ(crowds, 2);
}

TEST_F(StreamingTest, LostConnectionsOpenAgainUntilThePlayerSignsOut) {
    SignIn();
    eventLine.hangUp = chatLine.hangUp = true;
    ASSERT_TRUE(Comes([&] { return eventLine.callers == 2 && chatLine.callers == 2; }));
    ASSERT_TRUE(Comes([&] { return webLine.Heard().find("session-2") != std::string::npos; }));

    Account().Logout();
    ASSERT_TRUE(Comes([&] { return webLine.Heard().find("/oauth2/revoke") != std::string::npos; }));
    EXPECT_THAT(webLine.Heard(), HasSubstr("client_id=the-game&token=s%2Fecret"));
    EXPECT_FALSE(Secrets::Has("TwitchToken"));
    EXPECT_FALSE(Account().IsSignedIn());
    // Twenty seconds of game time give a reconnect the chance to start, and the real pause after
    // it lets the servers count a caller.
    RunSeconds(20, 0.1f);
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_EQ(eventLine.callers, 2);
    EXPECT_EQ(chatLine.callers, 2);
}

TEST_F(StreamingTest, OnlyThePageThatTheGameHasOpenedSignsIn) {
    // A wrong state, no state and no token at all: each must end in the same complaint, with
    // nothing stored.
    for (const char* query : {"/?token=stolen&state=0123456789abcdef0123456789abcdef", "/?token=stolen", "/"}) {
        Account().OnTwitchLoginClicked();
        EXPECT_THAT(Called(), HasSubstr("/oauth2/authorize?client_id=the-game&redirect_uri=https%3A%2F%2Fexample.org"));
        Answer(query);
        ASSERT_TRUE(Comes([&] { return Complained("brought no token"); })) << query;
        EXPECT_FALSE(Secrets::Has("TwitchToken"));
    }
    Account().OnTwitchLoginClicked();  // the browser was closed, and the player tries once more:
    const std::string first = Called();
    Account().OnTwitchLoginClicked();
    EXPECT_EQ(Called(), first) << "whichever page they fill in";
    SignIn();
    EXPECT_TRUE(Account().IsSignedIn());
}

TEST_F(TestWorld, TheMenuOffersStreamingOnceThereIsAnAccountForIt) {
    auto& settings = *Assets::Find<StreamingSettings>("streaming");
    for (const bool isOn : {false, true}) {
        // Set before the menu is loaded, since the link is shown or hidden according to it. The
        // plain fixture is used because the other one fills in an account.
        settings.clientId = isOn ? "the-game" : "";
        settings.identityAddress = settings.apiAddress = "http://127.0.0.1:9";
        Scenes::Load("menu");
        RunFrames(2);
        EXPECT_EQ(World::Get().FindDeep("Links")->GetTransform().Find("Streaming")->Object().IsActive(), isOn);
        Loop::Reset();
    }
    settings.clientId.clear();
}

}  // namespace
}  // namespace services
