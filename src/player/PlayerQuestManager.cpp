#include "player/PlayerQuestManager.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"

namespace player {

REGISTER_COMPONENT(PlayerQuestManager)

void PlayerQuestManager::DialogueStarted() { core::OpenScreens::Open(this, {.freeze = true}); }
void PlayerQuestManager::DialogueStopped() { core::OpenScreens::Close(this); }

}  // namespace player
