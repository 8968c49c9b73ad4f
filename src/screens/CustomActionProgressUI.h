#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/ProgressRing.h"
#include "player/CustomActionManager.h"
#include "player/PlayerUIBehaviour.h"

namespace screens {

/// Says what holds the player for a while, such as eating or repairing, and how far it is.
class CustomActionProgressUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnDetachment() override;
    void OnInterfaceUpdate() override;
    void Cancel();

private:
    void Show(const player::CustomActionParams& action);

    engine::Ref<engine::PanelMotion> panel;
    engine::Ref<engine::ProgressRing> m_FillImg;
    engine::Ref<engine::Label> m_LoadTxt;
    engine::Ref<engine::SceneObject> cancelButton;  // for those who have a pointer; everybody else has Escape
    player::CustomActionParams m_CurrentAction;

    BOOST_DESCRIBE_CLASS(CustomActionProgressUI, (player::PlayerUIBehaviour), (Cancel), (),
                         (panel, m_FillImg, m_LoadTxt, cancelButton))
};

}  // namespace screens
