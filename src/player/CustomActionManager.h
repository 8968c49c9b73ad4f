#pragma once

#include "player/Character.h"

#include <functional>
#include <string>

namespace player {

/// Something that takes the player a while: eating, crafting, repairing.
struct CustomActionParams {
    std::string Name, Description;  // for its progress bar
    float duration = 0;             // seconds; then it is complete
    bool canCancel = false;
    std::function<void()> OnCompleteCallbacks, OnCanceledCallbacks;

    double StartTime = 0;       // set when it starts
    float GetProgress() const;  // 0..1
};

/// Holds the player still while one such action runs.
class CustomActionManager : public CharacterBehaviour {
public:
    engine::Event<const CustomActionParams&> onActionStart;
    engine::Event<> onActionEnd;

    bool CustomActionActive() const { return m_ActionActive; }
    /// One that is running is cancelled first.
    void StartAction(CustomActionParams actionParams);
    void TryCancelAction();

protected:
    void EachFrame() override;
    void WhenDisabled() override;

private:
    void End(bool complete);

    CustomActionParams m_CustomAction;
    bool m_ActionActive = false;

    BOOST_DESCRIBE_CLASS(CustomActionManager, (CharacterBehaviour), (TryCancelAction), (), ())
};

}  // namespace player
