#pragma once

#include "engine/input/InputAction.h"
#include "engine/object/Component.h"

#include <vector>

namespace player {

/// Blocks a list of actions while somebody needs it. Blocks are counted by each action, so that two who block the same
/// one don't free it for each other; a new scene begins without any.
class InputActionsBlocker : public engine::Component {
public:
    void AddInputBlocker();
    void RemoveInputBlocker();

protected:
    void WhenDestroyed() override;

private:
    std::vector<engine::Ref<engine::InputAction>> m_ActionsToBlock;
    int count = 0;

    BOOST_DESCRIBE_CLASS(InputActionsBlocker, (engine::Component), (AddInputBlocker, RemoveInputBlocker), (),
                         (m_ActionsToBlock))
};

}  // namespace player
