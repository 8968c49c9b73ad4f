#pragma once

#include "core/catalogue/BaseProductsScriptableObjects.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace collection {

struct SkillCollectionSaveDataBase;

/// A skill card of the collection in a list. Before a race some of them can be set aside: they no longer count here.
class SkillTemplateUI : public engine::Component {
public:
    engine::Ref<core::ProductScriptableObjects> ProductScriptableObjects;  // the card
    engine::Ref<engine::Button> selectButton;
    int SelectedCount = 0;  // set aside

    /// All skill cards there are, by name.
    static core::BaseProductsScriptableObjects::Products AllCards();

    void Setup(core::ProductScriptableObjects& card);
    /// How many there are now, and whether the player has looked at them.
    void UpdateDynamicValues();
    void ActiveDisablePickedGameobject(bool active) { pickedSprite->SetActive(active); }
    /// The player has looked at it.
    void ClearNew();

    const core::BaseSkillDataSO& Skill() const;
    SkillCollectionSaveDataBase& Record() const;
    int GetCount() const;

private:
    engine::Ref<engine::SceneObject> newNotificationIconTransform, pickedSprite;
    engine::Ref<engine::Label> countText, skillPowerDurationValue;
    engine::Ref<engine::Label> nameText, infoText, stageText;  // where there is room for them
    engine::Ref<engine::UiImage> skillTypeSprite;

    BOOST_DESCRIBE_CLASS(SkillTemplateUI, (engine::Component), (selectButton), (),
                         (newNotificationIconTransform, pickedSprite, countText, nameText, infoText, stageText,
                          skillPowerDurationValue, skillTypeSprite))
};

}  // namespace collection
