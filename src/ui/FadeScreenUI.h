#pragma once

#include "engine/object/object.h"
#include "engine/time/Routine.h"
#include "engine/ui/Label.h"

namespace ui {

/// The black cover over everything. It closes by itself when a game begins to load, and lifts when it has loaded and
/// its light is there, which takes a few seconds the very first time. The cover moves in real time, its delay passes in
/// game time.
class FadeScreenUI : public engine::Component {
public:
    enum Place { Same, ShowLoading = 1, HideLoading = 2 };

    static FadeScreenUI* Instance() { return instance; }
    /// The screen is covered, until half of that has lifted. The player's hands rest meanwhile.
    static inline bool fadeActive = false;

    /// Covers or uncovers, faster by `speedMod`.
    void Fade(bool enable, float fadeDelay, float speedMod, int place = Same);
    /// Says on the cover what takes so long, until it lifts.
    void Say(engine::Phrase words);

protected:
    void WhenCreated() override;
    void WhenDestroyed() override;

private:
    engine::Routine Move(bool enable, float fadeDelay, float speedMod, int place);

    static inline engine::Ref<FadeScreenUI> instance;
    float m_FadeSpeed = 2;  // of the cover's opacity, per second
    engine::Ref<engine::SceneObject> m_Cover, m_Loading;
    engine::Ref<engine::Label> m_Words;

    BOOST_DESCRIBE_CLASS(FadeScreenUI, (engine::Component), (Fade), (), (m_FadeSpeed, m_Cover, m_Loading, m_Words))
};

}  // namespace ui
