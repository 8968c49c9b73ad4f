#pragma once

#include "engine/ui/Element.h"
#include "ui/TutorialGuide.h"

namespace ui {

/// On a control that the tutorial may point at.
class TutorialHighlighter : public engine::Component {
public:
    ui::HightLighterType hightLighterType = ui::HightLighterType::None;
    ui::ArrowRotation arrowRotation = ui::ArrowRotation::Up;  // another side where that one has no room
    bool dimsRest = false;                                    // all other parts of the screen, while it is pointed at

    /// One of this kind that can be used now; null when none is in sight.
    static const TutorialHighlighter* Find(ui::HightLighterType type);

protected:
    void WhenEnabled() override { known.push_back(this); }
    void WhenDisabled() override { std::erase(known, this); }

private:
    static inline std::vector<const TutorialHighlighter*> known;  // the guide looks through them in each frame

    BOOST_DESCRIBE_CLASS(TutorialHighlighter, (engine::Component), (hightLighterType, arrowRotation, dimsRest), (), ())
};

}  // namespace ui
