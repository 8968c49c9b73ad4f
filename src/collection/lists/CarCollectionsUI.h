#pragma once

#include "collection/lists/CollectionTemplateUI.h"
#include "computer/ComputerWindowTab.h"
#include "engine/data/Template.h"
#include "engine/ui/Dropdown.h"

namespace collection {

/// The program in which the player looks through the cars that came out of boxes: of one series, the souvenirs, or all,
/// sorted by what counts at the moment.
class CarCollectionsUI : public computer::ComputerWindowTab {
public:
    void OpenUI() override;

private:
    void SetUp();
    void ListTemplates();
    void Order();
    void SelectButton(CollectionTemplateUI& row);

    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Dropdown> orderDropDown, filterDropDown;
    engine::Ref<engine::SceneObject> nothing;                  // is said while the list is empty
    std::vector<engine::Ref<CollectionTemplateUI>> templates;  // as they are sorted

    BOOST_DESCRIBE_CLASS(CarCollectionsUI, (computer::ComputerWindowTab), (), (),
                         (templatePrefab, content, orderDropDown, filterDropDown, nothing))
};

}  // namespace collection
