#pragma once

#include "engine/object/Component.h"

#include <map>
#include <string>

namespace player {

/// Events by name, each with a number, for parts that don't know each other: what is held in the hands tells its
/// camera, animation and recoil effects "On Aim End" or "On Reload" this way.
///
///     events->GetEvent("On Reload").Add(this, &Recoil::Kick);
///     events->TriggerAction("On Reload", 1);
class WGTEventHandler : public engine::Component {
public:
    engine::Event<float>& GetEvent(const std::string& name) { return events[name]; }
    void TriggerAction(const std::string& name, float value) { GetEvent(name).Raise(value); }

private:
    std::map<std::string, engine::Event<float>> events;

    BOOST_DESCRIBE_CLASS(WGTEventHandler, (engine::Component), (TriggerAction), (), ())
};

}  // namespace player
