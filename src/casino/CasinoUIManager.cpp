/*
 * Shows the result of a game on a panel that closes by itself.
 */
#include "casino/CasinoUIManager.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CasinoUIManager)

void CasinoUIManager::ShowMoneyStatur(int money, int stake) {
    if (!onlinePlayer) return;
    // With a stake of 50, 100 is a win, 50 or 25 is money got back, and 0 or less a loss.
    const Look& look = money < 1 ? lose : money > stake ? win : gotBack;
    changeImage->SetPicture(look.icon);
    changeImage->plate = look.plate;
    frame->borderColor = look.border;
    moneyText->SetColor(look.color);
    moneyText->SetText(std::to_string(money));
    uiGroup->Open();
    Sound::Play(look.sound);
    // The timer of an earlier result would otherwise close this one too soon.
    Tweens::Stop(*this);
    Tween::Call(*this, 3, [this] { ScaleDown(); });
}

void CasinoUIManager::ScaleDown() { uiGroup->Close(); }

}  // namespace casino
