#include "ui/MessageDisplayerUI.h"

#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

namespace ui {

void MessageDisplayerUI::ShowMessage_Center(const std::string& text, bool playWarningSound,
                                            MessageDisplayerColorType color, bool useSpamTimer) {
    static double last = -1;
    const double now = engine::Time::realNow;
    if (useSpamTimer && now >= last && now < last + 0.5) return;
    last = now;
    if (playWarningSound) engine::Sound::Play("ui/warning");
    onCenterMessage.Raise(text, color);
}

}  // namespace ui
