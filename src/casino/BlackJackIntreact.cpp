#include "casino/BlackJackIntreact.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"

namespace casino {

REGISTER_COMPONENT(BlackJackIntreact)

void BlackJackIntreact::WhenCreated() {
    CasinoTable::WhenCreated();
    core::EventManager::comeBackGame.AddWhileEnabled(this, &BlackJackIntreact::Close);
}

}  // namespace casino
