#pragma once

#include "collection/lists/SkillTemplateUI.h"
#include "engine/data/Template.h"
#include "ui/ComputerWindowTab.h"

namespace collection {

/// The program that shows the skill cards that the player owns.
class SkillCollectionsUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> nothing;             // is said while the list is empty
    std::vector<engine::Ref<SkillTemplateUI>> templates;  // one for each card of the catalogue, by name

    BOOST_DESCRIBE_CLASS(SkillCollectionsUI, (ui::ComputerWindowTab), (), (), (templatePrefab, content, nothing))
};

}  // namespace collection
