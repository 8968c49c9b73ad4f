#include "shopfloor/carry/BoxOpenClose.h"

#include "engine/data/describe.h"
#include "player/InteractionHandler.h"
#include "player/Player.h"

namespace shopfloor {

REGISTER_COMPONENT(BoxOpenClose)

namespace {
/// What is aimed at may offer something else now.
void RefreshPrompts() {
    const auto* hands = player::Player::Module<player::InteractionHandler>();
    if (hands && hands->Hovered()) hands->Hovered()->DisableActiveInteractable();
}
}  // namespace

void BoxOpenClose::Open(bool isPlayer) {
    Openable::Open(isPlayer);
    Play("Open");
    RefreshPrompts();
}

void BoxOpenClose::Close(bool isPlayer) {
    Openable::Close(isPlayer);
    Play("Close");
    RefreshPrompts();
}

void BoxOpenClose::OnGameLoad() {
    Openable::OnGameLoad();
    Play(isOpened ? "Open" : "Close");
}

void BoxOpenClose::Play(const char* clip) const {
    if (animations) animations->Play(clip);
}

}  // namespace shopfloor
