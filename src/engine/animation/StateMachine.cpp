/*
 * Reads state machines from JSON and, once they are loaded, resolves the names in them to indices.
 * The ReadData overloads take the short spellings of parameters and conditions; WhenLoaded then
 * looks up target states within their own layer and parameters in the whole machine, and reports
 * what it can't find. Parameter indices follow the sorted order of the map, so adding or removing
 * a parameter later would leave the stored ones pointing elsewhere.
 */
#include "engine/animation/StateMachine.h"

#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <sstream>

namespace engine {

int AnimationLayer::Find(std::string_view state) const {
    for (std::size_t i = 0; i < states.size(); ++i)
        if (states[i].name == state) return static_cast<int>(i);
    return -1;
}

int StateMachine::FindParameter(std::string_view name) const {
    int index = 0;
    for (const auto& [key, parameter] : parameters) {
        if (key == name) return index;
        ++index;
    }
    return -1;
}

void ReadData(const Json& value, Parameter& out, DataReader& reader) {
    if (value.is_boolean()) out = {value.get<bool>() ? 1.0f : 0.0f, false};
    else if (value.is_number()) out = {value.get<float>(), false};
    else if (value == "trigger") out = {0, true};
    else reader.Problem("expected true, false, a number or \"trigger\"");
}

void ReadData(const Json& value, Condition& out, DataReader& reader) {
    const std::pair<std::string_view, Condition::Test> tests[] = {
        {"==", Condition::Equal},  {"!=", Condition::NotEqual},    {"<", Condition::Less},
        {">", Condition::Greater}, {"<=", Condition::LessOrEqual}, {">=", Condition::GreaterOrEqual}};
    if (!value.is_string()) return reader.Problem("expected a test such as \"open\", \"!open\" or \"speed > 0.1\"");
    std::istringstream text(value.get<std::string>());
    std::string test;
    // Words are split at spaces. "speed > 0.1" gives a name, a test and a number, while
    // "speed>0.1" passes as one long name, which WhenLoaded then reports as unknown.
    text >> out.parameter;
    if (out.parameter.starts_with('!')) {
        out.parameter.erase(0, 1);
        // The value is still 0 here, so "!open" holds while open is 0. Without the mark, the
        // default test asks for anything but 0.
        out.test = Condition::Equal;
    }
    if (!(text >> test)) return;
    const auto found = std::find_if(std::begin(tests), std::end(tests), [&](const auto& t) { return t.first == test; });
    // The last read must fail: a further word, as in "speed > 0.1 now", makes the text invalid.
    if (found == std::end(tests) || !(text >> out.value) || text >> test)
        return reader.Problem("'" + text.str() + "' is no test; write \"speed > 0.1\", with spaces");
    out.test = found->second;
}

void ReadData(const Json& value, std::vector<Condition>& out, DataReader& reader) {
    out.clear();
    // A single test is wrapped in a list, so both spellings take the same path.
    for (const Json& one : value.is_array() ? value : Json::array({value})) ReadData(one, out.emplace_back(), reader);
}

BOOST_DESCRIBE_STRUCT(Transition, (), (state, when, after, fade))
BOOST_DESCRIBE_STRUCT(AnimationState, (), (name, clip, speed, speedBy, next))
BOOST_DESCRIBE_STRUCT(AnimationLayer, (), (name, weight, states, any))

void StateMachine::WhenLoaded() {
    DataReader reader("state machine " + Id());
    const auto check = [&](AnimationLayer& layer, Transition& way) {
        const DataReader::Inside inside(reader, "to " + way.state);
        way.target = layer.Find(way.state);
        if (way.target < 0) reader.Problem("there is no such state on this layer");
        // Without this, a way with neither conditions nor a time could be taken at once. A time
        // that was written, such as 0.5, stays.
        if (way.when.empty() && way.after == 0) way.after = 1;
        for (Condition& condition : way.when) {
            condition.index = FindParameter(condition.parameter);
            if (condition.index < 0) reader.Problem("there is no parameter '" + condition.parameter + "'");
        }
    };
    for (AnimationLayer& layer : layers) {
        const DataReader::Inside inside(reader, "layer " + layer.name);
        if (layer.states.empty()) reader.Problem("a layer needs a state");
        for (Transition& way : layer.any) check(layer, way);
        for (AnimationState& state : layer.states) {
            const DataReader::Inside insideState(reader, state.name);
            for (Transition& way : state.next) check(layer, way);
            state.speedIndex = FindParameter(state.speedBy);
            // The name is optional, so a failed search counts as a problem just when one was
            // given.
            if (!state.speedBy.empty() && state.speedIndex < 0)
                reader.Problem("there is no parameter '" + state.speedBy + "'");
        }
    }
    // Removed after the loop, which still walks the list. Each layer that remains has a first
    // state to begin with.
    std::erase_if(layers, [](const AnimationLayer& layer) { return layer.states.empty(); });
}

REGISTER_ASSET(StateMachine)

}  // namespace engine
