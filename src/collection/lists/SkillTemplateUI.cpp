#include "collection/lists/SkillTemplateUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "race/BaseSkillDataSO.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(SkillTemplateUI)

void SkillTemplateUI::Setup(core::ProductScriptableObjects& card) {
    constexpr const char* colors[] = {"ink", "inkSoft", "sky", "tangerine"};  // by level
    ProductScriptableObjects = &card;
    const race::BaseSkillDataSO& skill = *card.productData.skillDataSO;
    nameText->SetText(skill.SkillName);
    infoText->SetText(skill.SkillInfoText);
    stageText->SetText(std::to_string(skill.SkillLevel));
    stageText->SetColor(Theme::GetColor(colors[std::clamp(skill.SkillLevel, 0, 3)]));
    skillPowerDurationValue->SetText(FormatNumber(skill.SkillDuration, "0.##"));
    skillTypeSprite->SetImage(card.productData.MarketIcon());
    UpdateDynamicValues();
    Object().SetActive(true);
}

void SkillTemplateUI::UpdateDynamicValues() {
    countText->SetText(Text("x", GetCount()));
    newNotificationIconTransform->SetActive(Record().isNew);
}

void SkillTemplateUI::ClearNew() {
    Record().isNew = false;
    newNotificationIconTransform->SetActive(false);
}

SkillCollectionSaveDataBase& SkillTemplateUI::Record() const {
    return *PlayerCollectionsManager::Instance()->skillsCollectionsSaveData.GetCollectionSaveData(
        ProductScriptableObjects->productData.specialId);
}

int SkillTemplateUI::GetCount() const { return Record().count - SelectedCount; }

}  // namespace collection
