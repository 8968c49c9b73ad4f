#include "collection/lists/SkillTemplateUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/BaseSkillDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(SkillTemplateUI)

core::BaseProductsScriptableObjects::Products SkillTemplateUI::AllCards() {
    auto cards = core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList;
    std::erase_if(cards, [](const auto& one) { return one->productData.productType != core::ProductType::Skill; });
    std::stable_sort(cards.begin(), cards.end(), [](const auto& a, const auto& b) { return a->Name() < b->Name(); });
    return cards;
}

void SkillTemplateUI::Setup(core::ProductScriptableObjects& card) {
    ProductScriptableObjects = &card;
    const core::BaseSkillDataSO& skill = Skill();
    if (nameText) nameText->SetText(skill.SkillName);
    if (infoText) infoText->SetText(skill.SkillInfoText);
    if (stageText) {
        stageText->SetText(std::to_string(skill.SkillLevel));
        stageText->SetColor(Theme::GetColor(skill.LevelColor()));
    }
    skillPowerDurationValue->SetText(FormatNumber(skill.SkillDuration, "0.##"));
    skillTypeSprite->SetPicture(card.productData.marketIcon);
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

const core::BaseSkillDataSO& SkillTemplateUI::Skill() const {
    return *ProductScriptableObjects->productData.skillDataSO;
}

SkillCollectionSaveDataBase& SkillTemplateUI::Record() const {
    return *PlayerCollectionsManager::Instance()->skillsCollectionsSaveData.GetCollectionSaveData(
        ProductScriptableObjects->productData.specialId);
}

int SkillTemplateUI::GetCount() const { return Record().count - SelectedCount; }

}  // namespace collection
