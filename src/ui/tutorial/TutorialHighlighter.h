#pragma once

#include "engine/ui/Element.h"
#include "ui/TutorialGuide.h"

namespace ui {

/// On a control that the tutorial may point at.
class TutorialHighlighter : public engine::Component {
public:
    HightLighterType hightLighterType = HightLighterType::None;
    ArrowRotation arrowRotation = ArrowRotation::Up;  // another side where that one has no room

    /// One of this kind that can be used now; null when none is in sight.
    static const TutorialHighlighter* Find(HightLighterType type);

private:
    BOOST_DESCRIBE_CLASS(TutorialHighlighter, (engine::Component), (hightLighterType, arrowRotation), (), ())
};

}  // namespace ui
