#include "ui/FadeScreenUI.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Time.h"
#include "engine/ui/Group.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(FadeScreenUI)

constexpr double longestWait = 30;  // seconds for the light of a scene

void FadeScreenUI::WhenCreated() {
    if (instance) return;  // one is enough
    instance = this;
    core::LevelManager::onGameLoadStart.Add(this, [this] { Fade(true, 0, 15, ShowLoading); });
    core::LevelManager::onGameLoaded.Add(this, [this] { Fade(false, 0, 1, HideLoading); });
}

void FadeScreenUI::WhenDestroyed() {
    core::LevelManager::onGameLoadStart.RemoveAll(this);
    core::LevelManager::onGameLoaded.RemoveAll(this);
    if (instance.Get() == this) fadeActive = false;
}

void FadeScreenUI::Fade(bool enable, float fadeDelay, float speedMod, int place) {
    StopAllRoutines();
    StartRoutine(Move(enable, fadeDelay, speedMod, place));
    if (m_Loading && enable) m_Loading->SetActive(place == ShowLoading);
    Mixer::Blend(enable ? "covered" : "normal", 1 / speedMod);
}

void FadeScreenUI::Say(Phrase words) {
    if (!m_Words) return;
    m_Words->SetText(std::move(words));
    m_Words->Object().SetActive(true);
}

Routine FadeScreenUI::Move(bool enable, float fadeDelay, float speedMod, int place) {
    Group& cover = m_Cover->Need<Group>();
    const float goal = enable ? 1.0f : 0.0f;
    m_Cover->SetActive(true);
    if (enable) cover.blocksPointer = true;
    if (!enable && place == HideLoading) {
        const double latest = Time::realNow + longestWait;
        for (int frames = 0; frames < 2 || (Renderer::LastFrame().light < 1 && Time::realNow < latest); ++frames)
            co_await NextFrame();
        // What is seen first takes longer than a frame: it is drawn behind the last of the cover.
        cover.SetAlpha(0.99f);
        for (int frames = 0; frames < 2; ++frames) co_await NextFrame();
    }
    if (fadeDelay > 0.01f) co_await Seconds(fadeDelay);
    while (std::abs(cover.Alpha() - goal) > 0.01f) {
        cover.SetAlpha(MoveTowards(cover.Alpha(), goal, m_FadeSpeed * speedMod * Time::realDelta));
        cover.blocksPointer = enable || cover.Alpha() > 0.5f;  // nobody means what they can't see yet
        fadeActive = fadeActive && cover.blocksPointer;
        co_await NextFrame();
    }
    cover.SetAlpha(goal);
    m_Cover->SetActive(enable);  // what can't be seen isn't drawn
    if (!enable && m_Words) m_Words->Object().SetActive(false);
    if (m_Loading && !enable && place == HideLoading) m_Loading->SetActive(false);  // it was there until the end
    fadeActive = enable;
}

}  // namespace ui
