#pragma once

#include "engine/input/InputAction.h"
#include "player/Character.h"

namespace player {

/// Hands keys on to those who build structures in the open.
class PlayerBuildingInput : public CharacterBehaviour {
protected:
    void EachFrame() override;

private:
    engine::Ref<engine::InputAction> m_PlaceableCycleRightInput, m_PlaceableCycleLeftInput, m_PlaceableRotateInput,
        m_PlaceInput, m_ExitBuildingModeInput, m_PreviewCancelInput, m_PlaceMaterialInput;
    double canCancelFrom = 0;

    BOOST_DESCRIBE_CLASS(PlayerBuildingInput, (CharacterBehaviour), (), (),
                         (m_PlaceableCycleRightInput, m_PlaceableCycleLeftInput, m_PlaceableRotateInput, m_PlaceInput,
                          m_ExitBuildingModeInput, m_PreviewCancelInput, m_PlaceMaterialInput))
};

}  // namespace player
