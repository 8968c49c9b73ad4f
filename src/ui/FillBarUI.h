#pragma once

#include "engine/ui/UiImage.h"

#include <vector>

namespace ui {

/// A bar that says by its colour, too, how full it is. Part of the screen that owns it:
///
///     "m_DurabilityBar": { "m_Background": "Wear", "m_FillBar": "Wear/Bar",
///                          "m_ColorGradient": [{ "color": "tomato" }, { "from": 0.25, "color": "leaf" }] }
class FillBarUI {
public:
    void SetActive(bool active) {
        if (m_Background) m_Background->SetActive(active);
    }
    void SetFillAmount(float share) {  // 0..1
        if (!m_FillBar) return;
        for (const Step& step : m_ColorGradient)
            if (share >= step.from) m_FillBar->SetColor(step.color);
        m_FillBar->SetFill(share);
    }

private:
    struct Step {
        float from = 0;  // 0..1, rising
        engine::ThemeColor color;
        BOOST_DESCRIBE_CLASS(Step, (), (from, color), (), ())
    };
    engine::Ref<engine::SceneObject> m_Background;
    engine::Ref<engine::UiImage> m_FillBar;
    std::vector<Step> m_ColorGradient;  // none: the picture keeps its colour

    BOOST_DESCRIBE_CLASS(FillBarUI, (), (), (), (m_Background, m_FillBar, m_ColorGradient))
};

}  // namespace ui
