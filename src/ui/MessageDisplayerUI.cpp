/*
 * Passes messages to the screens that listen, after dropping those that follow too closely. Each
 * of the two kinds keeps its own last time, so a message in the corner never holds back one in the
 * middle.
 */
#include "ui/MessageDisplayerUI.h"

#include "engine/sound/Sound.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"

namespace ui {
namespace {

/// Real time, for messages also come while the game is paused. False when the last one is too near.
bool TakeTurn(double& last, double gap, bool always) {
    const double now = engine::Time::realNow;
    // With a gap of 0.5 and the last at 10.0, one at 10.3 is dropped and one at 10.5 passes.
    if (!always && now >= last && now < last + gap) return false;
    // A dropped message doesn't get here, so a steady stream still shows one per gap.
    last = now;
    return true;
}

}  // namespace

void MessageDisplayerUI::ShowMessage_Center(const std::string& text, bool playWarningSound,
                                            MessageDisplayerColorType color, bool useSpamTimer) {
    static double last = -1;
    if (!TakeTurn(last, 0.5, !useSpamTimer)) return;
    if (playWarningSound) engine::Sound::Play("ui/warning");
    onCenterMessage.Raise(text, color);
}

void MessageDisplayerUI::Refuse(const std::string& entry) {
    ShowMessage_Center(engine::Texts::Get(entry), true, MessageDisplayerColorType::Red, true);
}

void MessageDisplayerUI::ShowNotEnoughMoney() { Refuse("Computer/notEnoughMoney"); }

void MessageDisplayerUI::ShowMessage_Left(const std::string& text, engine::Color color, bool always) {
    static double last = -1;
    if (TakeTurn(last, 0.25, always)) onLeftMessage.Raise(text, color);
}

}  // namespace ui
