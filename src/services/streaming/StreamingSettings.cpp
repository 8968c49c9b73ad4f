/*
 * Finds the streaming settings, builds the headers of signed requests and times the attempts to
 * reconnect.
 */
#include "services/streaming/StreamingSettings.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace services {

using engine::Time;

REGISTER_ASSET(StreamingSettings)

const StreamingSettings* StreamingSettings::Find() {
    const auto* settings = engine::Assets::Find<StreamingSettings>("streaming");
    return settings && settings->IsOn() ? settings : nullptr;
}

engine::HttpHeaders StreamingSettings::Signed(const std::string& token) const {
    return {{"Authorization", "Bearer " + token}, {"Client-Id", clientId}};
}

// The pause doubles up to the longest: with firstPause 5 it runs 5, 10, 20, 40, 80, 160, 300.
// Needs streaming to be on, since Find is null otherwise.
void Patience::Failed() {
    constexpr float longest = 300;
    pause = pause > 0 ? std::min(longest, pause * 2) : StreamingSettings::Find()->firstPause;
    until = Time::realNow + pause;
}
bool Patience::IsOver() const { return Time::realNow >= until; }

}  // namespace services
