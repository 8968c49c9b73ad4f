#include "casino/BlackJackIntreact.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"

namespace casino {

REGISTER_COMPONENT(BlackJackIntreact)

void BlackJackIntreact::WhenEnabled() {
    CasinoTable::WhenEnabled();
    core::EventManager::comeBackGame.Add(this, &BlackJackIntreact::Close);
}
void BlackJackIntreact::WhenDisabled() {
    core::EventManager::comeBackGame.RemoveAll(this);
    CasinoTable::WhenDisabled();
}

}  // namespace casino
