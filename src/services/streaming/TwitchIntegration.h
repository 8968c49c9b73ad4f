#pragma once

#include "engine/net/OneRequestListener.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "services/streaming/TwitchEventSubManager.h"

namespace services {

/// Signs the player in with their account of the streaming platform: in the browser, which tells the game a token. The
/// token lies among the desktop's secrets and goes nowhere else. Stands on the object of the TwitchChatters.
class TwitchIntegration : public engine::Component {
public:
    static TwitchIntegration* Instance() { return instance; }
    static inline engine::Event<> OnAccountChanged;

    /// With the token of an earlier time, if there is one and nobody is signed in.
    void SignInAgain();
    void OnTwitchLoginClicked();
    void Logout();
    /// The smallest cheer that brings a gift, for trying out what comes of it.
    void OnTestBitEvent();

    bool IsSignedIn() const { return !account.empty(); }
    bool MayStream() const { return mayStream; }
    const std::string& Account() const { return account; }  // as the platform spells it; empty: signed out

protected:
    void WhenCreated() override;
    void EachFrame() override { events.Update(); }

private:
    engine::Routine SignIn();
    /// Reads the account, and opens what it needs.
    engine::Routine GetInfo(std::string accessToken);
    engine::Routine GetCheermotes(std::string userId, std::string accessToken);
    engine::Routine RevokeToken(std::string accessToken);

    static inline engine::Ref<TwitchIntegration> instance;
    std::unique_ptr<engine::OneRequestListener> oauthListener;
    engine::RoutineRef signingIn;
    std::string page;  // where the browser signs in
    TwitchEventSubManager events;
    std::string account;
    bool mayStream = false;

    BOOST_DESCRIBE_CLASS(TwitchIntegration, (engine::Component), (OnTwitchLoginClicked, Logout, OnTestBitEvent), (), ())
};

}  // namespace services
