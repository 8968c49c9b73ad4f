#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "customers/visit/CustomerCommentsManager.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// What customers have said today, and how many stars that makes of the shop. Sits beside the CustomerCommentsManager.
class StatatisticSave : public core::pinnacrest::Singleton<StatatisticSave>, public core::ISaveableComponent {
public:
    std::vector<std::string> savedComments;  // their names; the newest last
    float savedStarValue = 0;                // 0 to 5; 0: nobody has said a word yet

    void AddMessageCustomer(const customers::CustomerComentData& comment);

    SaveList SaveMembers() override { return {savedComments, savedStarValue}; }
    void LoadMembers(const SaveList& members) override { members.Read(savedComments, savedStarValue); }

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(StatatisticSave, (engine::Component), (), (), ())
};

/// What a customer said, with as many stars as they gave.
class CustomerTemplateContent : public engine::Component {
public:
    void Setup(float score, const engine::TextEntry& words);

private:
    std::vector<engine::Ref<engine::SceneObject>> stars;
    engine::Ref<engine::Label> commentText;

    BOOST_DESCRIBE_CLASS(CustomerTemplateContent, (engine::Component), (), (), (stars, commentText))
};

/// The statistics program: the shop's stars on a gauge, and what was said today.
class StatatisticUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;
    void CloseUI() override;
    int GetNotifiyCount() override;

private:
    void ListComments();
    engine::Routine SwingNeedle(float stars);

    engine::Ref<engine::Transform> needleTransform, commentParent;
    engine::Ref<engine::Template> customerContentPrefab;
    engine::Ref<engine::Label> valueText;
    engine::Ref<engine::SceneObject> rating, noRating;  // one of them is shown
    engine::Ref<engine::SceneObject> noComments;
    std::vector<engine::Ref<CustomerTemplateContent>> statatistictTeamplates;

    BOOST_DESCRIBE_CLASS(StatatisticUI, (ui::ComputerWindowTab), (), (),
                         (needleTransform, commentParent, customerContentPrefab, valueText, rating, noRating,
                          noComments))
};

}  // namespace computer
