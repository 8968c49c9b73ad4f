#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Phrase.h"
#include "survival/building/Buildable.h"
#include "survival/hands/Wieldable.h"

namespace survival {

/// The pages of the hut book, beside its Wieldable: chapters on the first, and what the open one lets build on
/// the second. A click on that puts the book away and starts building.
class SurvivalBookUI : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    struct Category {
        engine::Phrase m_Name;
        std::string m_Icon, m_BuildableCategory;  // of the PlaceableDatabase
        BOOST_DESCRIBE_CLASS(Category, (), (m_Name, m_Icon, m_BuildableCategory), (), ())
    };
    void OrderPages();
    void ShowCategory(int index);
    void ShowBuildable(const Buildable& thing);
    void StartBuilding(const Buildable& thing);

    std::vector<Category> m_Categories;
    std::vector<engine::Ref<engine::Transform>> pages;
    bool isFromRight = false;
    engine::Ref<engine::Transform> m_MenuList, m_ContentList;
    engine::Ref<engine::Label> m_ContentTitle, m_Description;
    engine::Ref<engine::Template> m_CategoryTemplate, m_BuildableTemplate, m_RequirementTemplate;

    int open = 0;

    BOOST_DESCRIBE_CLASS(SurvivalBookUI, (engine::Component), (), (),
                         (m_Categories, pages, m_MenuList, m_ContentList, m_ContentTitle, m_Description,
                          m_CategoryTemplate, m_BuildableTemplate, m_RequirementTemplate))
};

}  // namespace survival
