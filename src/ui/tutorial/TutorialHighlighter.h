#pragma once

#include "engine/ui/Element.h"
#include "ui/TutorialGuide.h"

namespace ui {

/// On a control that the tutorial may point at.
class TutorialHighlighter : public engine::Component {
public:
    HightLighterType hightLighterType = HightLighterType::None;

    /// One of this kind that can be used now; null when none is in sight.
    static engine::Element* Find(HightLighterType type);

private:
    BOOST_DESCRIBE_CLASS(TutorialHighlighter, (engine::Component), (hightLighterType), (), ())
};

}  // namespace ui
