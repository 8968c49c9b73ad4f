#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Element.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "player/PlayerUIBehaviour.h"
#include "survival/building/BuildablePreview.h"

namespace survival {

/// Hangs over the planned building that the player stands before: what it still needs, and which keys bring that or
/// take the building back.
class BuildMaterialsUI : public player::PlayerUIBehaviour {
public:
    void OnInterfaceUpdate() override;

private:
    void SetBuildRequirementsInfo(const BuildablePreview& preview);
    void SetBuildRequirementsPosition(const BuildablePreview& preview);

    engine::Ref<engine::Template> m_BuildMaterialTemplate;  // of a line
    engine::Ref<engine::Transform> m_Needs;                 // holds them
    engine::Ref<engine::Label> m_Name, m_Price, m_Add;
    engine::Ref<engine::SceneObject> cancelButton;
    engine::Ref<engine::Element> m_Aimed;  // tells of the thing that the player aims at
    engine::Ref<engine::Group> m_CanvasGroup;
    float m_AlphaLerpSpeed = 5;  // a second

    std::vector<BuildRequirement> shown;

    BOOST_DESCRIBE_CLASS(BuildMaterialsUI, (player::PlayerUIBehaviour), (), (),
                         (m_BuildMaterialTemplate, m_Needs, m_Name, m_Price, m_Add, cancelButton, m_Aimed,
                          m_CanvasGroup, m_AlphaLerpSpeed))
};

/// Says which keys place, turn and exchange what the player holds over the ground to build it there.
class BuildingInfoUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

private:
    BOOST_DESCRIBE_CLASS(BuildingInfoUI, (player::PlayerUIBehaviour), (), (), ())
};

/// Says which keys there are in the camp, as long as the hands are free.
class WGTControlsUI : public player::PlayerUIBehaviour {
public:
    void OnInterfaceUpdate() override;

private:
    std::vector<std::string> m_GeneralControls;  // prompts

    BOOST_DESCRIBE_CLASS(WGTControlsUI, (player::PlayerUIBehaviour), (), (), (m_GeneralControls))
};

}  // namespace survival
