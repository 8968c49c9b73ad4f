#pragma once

#include "collection/lists/SkillTemplateUI.h"
#include "computer/ComputerWindowTab.h"
#include "engine/data/Template.h"

namespace collection {

/// The program that shows the skill cards that the player owns.
class SkillCollectionsUI : public computer::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> nothing;             // is said while the list is empty
    std::vector<engine::Ref<SkillTemplateUI>> templates;  // one for each card of the catalogue, by name

    BOOST_DESCRIBE_CLASS(SkillCollectionsUI, (computer::ComputerWindowTab), (), (), (templatePrefab, content, nothing))
};

}  // namespace collection
