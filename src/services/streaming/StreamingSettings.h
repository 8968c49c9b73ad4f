#pragma once

#include "engine/data/Asset.h"
#include "engine/net/Http.h"

namespace services {

/// Where to sign in, and with which account of the game's maker. Without them there is no live streaming, and nothing
/// of it is shown. They stand in data/assets/streaming.json.
class StreamingSettings : public engine::Asset {
public:
    std::string clientId, redirectUri;
    std::string identityAddress, apiAddress, eventsAddress;  // "https://id.example.org", "wss://events.example.org/ws"
    std::string chatHost;
    int chatPort = 6667, listenerPort = 8081;
    bool developerMode = true;  // every account may stream, not only partners and affiliates
    float firstPause = 5;  // seconds before a lost connection is opened again; each further one takes twice as long

    static const StreamingSettings* Find();  // null when there is no live streaming
    /// What every request has to carry, with the token of whoever has signed in.
    engine::HttpHeaders Signed(const std::string& token) const;
    bool IsOn() const { return !clientId.empty() && !identityAddress.empty() && !apiAddress.empty(); }

private:
    BOOST_DESCRIBE_CLASS(StreamingSettings, (engine::Asset),
                         (clientId, redirectUri, identityAddress, apiAddress, eventsAddress, chatHost, chatPort,
                          listenerPort, developerMode, firstPause),
                         (), ())
};

/// When to open a lost connection again: after longer and longer pauses, until one works.
class Patience {
public:
    void Failed();
    void Worked() { pause = 0; }
    bool IsOver() const;

private:
    float pause = 0;   // seconds; 0: none yet
    double until = 0;  // real time
};

}  // namespace services
