#include "player/input/InputActionsBlocker.h"

#include "engine/data/describe.h"

namespace player {

REGISTER_COMPONENT(InputActionsBlocker)

void InputActionsBlocker::AddInputBlocker() {
    ++count;
    for (const auto& action : m_ActionsToBlock)
        if (action) action->Block();
}

void InputActionsBlocker::RemoveInputBlocker() {
    if (count == 0) return;
    --count;
    for (const auto& action : m_ActionsToBlock)
        if (action) action->Unblock();
}

void InputActionsBlocker::WhenDestroyed() {
    while (count > 0) RemoveInputBlocker();
}

}  // namespace player
