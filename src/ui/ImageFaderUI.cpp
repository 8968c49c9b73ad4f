#include "ui/ImageFaderUI.h"

#include "engine/base/log.h"
#include "engine/time/Time.h"

#include <cmath>

namespace ui {

using namespace engine;

void ImageFaderUI::DoFadeCycle(Component& owner, float targetAlpha) {
    if (!m_Image) return LogError("[ImageFader] - The image to fade is not assigned!");
    cycle.Stop();
    cycle = owner.StartRoutine(Cycle(Clamp01(std::max(std::abs(targetAlpha), m_MinAlpha))));
}

Routine ImageFaderUI::Cycle(float peak) {
    m_Image->SetEnabled(true);
    while (std::abs(m_Image->Alpha() - peak) > 0.01f) {
        m_Image->SetAlpha(Lerp(m_Image->Alpha(), peak, Clamp01(m_FadeInSpeed * Time::delta)));
        co_await NextFrame{};
    }
    m_Image->SetAlpha(peak);
    if (m_FadeOutPause > 0) co_await Seconds{m_FadeOutPause};
    while (m_Image->Alpha() > 0.01f) {
        m_Image->SetAlpha(Lerp(m_Image->Alpha(), 0.0f, Clamp01(m_FadeOutSpeed * Time::delta)));
        co_await NextFrame{};
    }
    m_Image->SetAlpha(0);
    m_Image->SetEnabled(false);  // what can't be seen isn't drawn
}

}  // namespace ui
