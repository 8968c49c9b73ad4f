#include "screens/SleepUI.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "world/day/WorldManager.h"
#include "world/home/CharacterSleepHandler.h"

namespace screens {

using namespace engine;
using world::CharacterSleepHandler;

REGISTER_COMPONENT(SleepUI)

void SleepUI::OnAttachment() {
    auto* sleeper = GetModule<CharacterSleepHandler>();
    if (!sleeper) return;
    for (int i = 0; i < 2 * m_NumberOfTemplates; ++i)
        m_TimeTexts.emplace_back(
            Instantiate(*m_TimeTextTemplate, &m_BackgroundRect->GetTransform()).GetComponent<Label>());
    sleeper->onSleepStart.Add(this, [this](world::GameTime) {
        showing.Stop();
        showing = StartRoutine(Show());
    });
}

void SleepUI::OnDetachment() {
    if (auto* sleeper = GetModule<CharacterSleepHandler>()) sleeper->onSleepStart.RemoveAll(this);
}

Routine SleepUI::Show() {
    m_CanvasGroup->Object().SetActive(true);
    const auto sleeps = [this] {
        const auto* sleeper = GetModule<CharacterSleepHandler>();
        return sleeper && sleeper->SleepActive();
    };
    while (sleeps() || m_CanvasGroup->Alpha() > 0.01f) {
        if (sleeps()) WriteTimes();  // the morning is nothing to dream of
        m_CanvasGroup->SetAlpha(
            Lerp(m_CanvasGroup->Alpha(), sleeps() ? 1.0f : 0.0f, Clamp01(m_CanvasLerpSpeed * Time::delta)));
        co_await NextFrame{};
    }
    m_CanvasGroup->Object().SetActive(false);
}

void SleepUI::WriteTimes() {
    const auto* clock = world::WorldManager::Instance();
    if (!clock) return;
    const world::GameTime now = clock->GetGameTime();
    m_CurrentTimeText->SetText(now.GetTimeToString(true, true, false));
    for (int i = 0; i < 2 * m_NumberOfTemplates; ++i) {
        const int hours = i + 1 - m_NumberOfTemplates;  // from now
        const float way = (static_cast<float>(hours) - static_cast<float>(now.Minutes) / 60) /
                          static_cast<float>(m_NumberOfTemplates);  // -1..1, from edge to edge
        Label& label = *m_TimeTexts[i];
        label.SetText(world::GameTime{(now.Hours + hours + 24) % 24}.GetTimeToString(true, true, false));
        label.Need<Element>().SetPosition({way * m_BackgroundRect->Size().x / 2, 0});
        // Faint at both edges, and out of the way of the present time in the middle.
        label.SetAlpha(Clamp01(1 - std::abs(way)) * Clamp01((std::abs(way) - 0.15f) * 10));
    }
}

}  // namespace screens
