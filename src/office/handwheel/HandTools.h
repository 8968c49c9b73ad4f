#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "office/handwheel/HandWheelUI_Input.h"
#include "survival/hands/WieldablesController.h"

namespace office {

/// Puts the tools of the hand wheel into the player's hands, and what was held before back when they are put away. What
/// a tool does is a component of its template, which is switched on only while it is held.
class HandTools : public core::pinnacrest::Singleton<HandTools> {
public:
    /// The one that this tool is, made at the first question; null without a player, or when none is given for it.
    survival::Wieldable* Find(HandTool tool);
    void Take(HandTool tool) { wanted = Find(tool); }
    void PutAway(HandTool tool);
    /// Whether it has arrived in the hands.
    bool IsHeld(HandTool tool);

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    struct Tool {
        HandTool tool = HandTool::Tablet;
        engine::Ref<engine::Template> wieldable;
        engine::Ref<survival::Wieldable> made;
        BOOST_DESCRIBE_CLASS(Tool, (), (tool, wieldable), (), ())
    };

    std::vector<Tool> tools;

    engine::Ref<survival::Wieldable> wanted, given;  // what the hands should hold, and what they were last given

    BOOST_DESCRIBE_CLASS(HandTools, (engine::Component), (), (), (tools))
};

}  // namespace office
