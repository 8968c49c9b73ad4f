/*
 * Reads animation tracks from JSON, gives their value at a moment, and calls the events that a
 * step in time passes. ReadData leaves each track with at least one key, sorted by time; Track::At
 * and WhenLoaded depend on both. CallEvents picks the events that are due and puts them in playing
 * order, and ClipEvent::Call finds the operation behind each.
 */
#include "engine/animation/AnimationClip.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>

namespace engine {

Vec4 Track::At(float seconds, Ease ease) const {
    // The first key strictly later than `seconds`. Outside the keys the nearest value holds.
    // Between them the divisor can't be zero, as last.at <= seconds < next->at: with keys at 0 and
    // 0.5, 0.25 gives 0.5 before easing.
    const auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.at > seconds; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Key& last = *std::prev(next);
    return glm::mix(last.value, next->value, Eased(ease, (seconds - last.at) / (next->at - last.at)));
}

namespace {

void ReadValue(const Json& value, Vec4& out, DataReader& reader) {
    if (value.is_string()) {
        Color color;
        ReadData(value, color, reader);
        out = {color.r, color.g, color.b, color.a};
    } else if (value.is_number()) {
        // A single number fills all four parts, so a scale of 2 is the same along each axis.
        out = Vec4(value.get<float>());
    } else {
        Vec3 three{0};
        ReadData(value, three, reader);
        out = Vec4(three, 0);
    }
}

}  // namespace

void ReadData(const Json& value, Track& out, DataReader& reader) {
    out.keys.clear();
    if (!value.is_object()) {
        out.keys.push_back({0, Vec4(0)});
        return ReadValue(value, out.keys.back().value, reader);
    }
    for (const auto& [moment, one] : value.items()) {
        const DataReader::Inside inside(reader, moment);
        Track::Key key{0, Vec4(0)};
        const auto parsed = std::from_chars(moment.data(), moment.data() + moment.size(), key.at);
        // The whole name must be a number: "0.5s" parses up to the "s" and is reported.
        if (parsed.ec != std::errc() || parsed.ptr != moment.data() + moment.size() || key.at < 0)
            reader.Problem("expected a moment in seconds, such as \"0.5\"");
        ReadValue(one, key.value, reader);
        out.keys.push_back(key);
    }
    // Sorted as numbers, for as text "10" comes before "2".
    std::stable_sort(out.keys.begin(), out.keys.end(), [](const auto& a, const auto& b) { return a.at < b.at; });
    if (out.keys.empty()) {
        reader.Problem("expected at least one value");
        out.keys.push_back({0, Vec4(0)});
    }
}

BOOST_DESCRIBE_STRUCT(ClipEvent, (), (at, call, with))

void ClipEvent::Call(SceneObject& player) const {
    Event<> event;
    // A dot marks a full binding with component and operation. A bare name goes to the first
    // component that has such an operation, and later ones are not called.
    if (call.find('.') != std::string::npos) {
        DataReader reader("an event of a clip");
        reader.object = &player;
        const DataReader::Inside inside(reader, call);
        reader.ReadBindings(with.empty() ? Json(call) : Json{{"call", call}, {"with", with}}, event);
    } else {
        for (const auto& component : player.Components()) {
            const Type* type = Types::Of(*component);
            const Operation* operation = type ? type->FindOperation(call) : nullptr;
            if (!operation) continue;
            event.bindings.push_back({component.get(), operation, {}});
            if (!with.empty()) event.bindings.back().arguments.emplace_back(with);
            break;
        }
        if (event.bindings.empty())
            LogWarning("a clip calls '", call, "', which no component of ", player.Path(), " has");
    }
    event.Raise();
}

void CallEvents(const std::vector<ClipEvent>& events, float from, float to, float length, bool loop,
                SceneObject& player) {
    if (events.empty() || from == to) return;
    const bool backwards = to < from;
    std::vector<std::pair<float, ClipEvent>> due;  // copies, for a call may load other data
    for (const ClipEvent& event : events) {
        // The first time it comes after `from`; a looping clip has it once in every round.
        float at = event.at;
        // Moves the event to its next round after `from`. With length 2, an event at 0.5 and a
        // step from 2.2 to 2.8, floor(1.7 / 2) + 1 = 1 round is added, giving 2.5, which is due.
        if (loop && length > 0)
            at += length * (backwards ? std::ceil((from - at) / length) - 1 : std::floor((from - at) / length) + 1);
        // The start is excluded and the end included, so an event exactly between two successive
        // steps is called once.
        if (backwards ? at < from && at >= to : at > from && at <= to) due.emplace_back(at, event);
    }
    std::stable_sort(due.begin(), due.end(),
                     [&](const auto& a, const auto& b) { return backwards ? a.first > b.first : a.first < b.first; });
    // An earlier call may have destroyed the player, so this is checked before each one.
    const Ref<SceneObject> alive(&player);
    for (const auto& [at, event] : due)
        if (alive) event.Call(player);
}

void AnimationClip::WhenLoaded() {
    // Extends the length to the latest key but never shortens it: 0 with a last key at 1.5 becomes
    // 1.5, while 2 stays 2 and leaves a pause at the end.
    for (const auto& [name, track] : tracks) length = std::max(length, track.keys.back().at);
}

REGISTER_ASSET(AnimationClip)

}  // namespace engine
