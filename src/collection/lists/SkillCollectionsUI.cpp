#include "collection/lists/SkillCollectionsUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(SkillCollectionsUI)

void SkillCollectionsUI::OpenUI() {
    ComputerWindowTab::OpenUI();
    auto cards = core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList;
    std::erase_if(cards, [](const auto& one) { return one->productData.productType != core::ProductType::Skill; });
    std::stable_sort(cards.begin(), cards.end(), [](const auto& a, const auto& b) { return a->Name() < b->Name(); });
    bool isEmpty = true;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        if (i == templates.size()) {
            auto& row = Instantiate(*templatePrefab, &*content).Need<SkillTemplateUI>();
            row.selectButton->onClick.Add(&row, &SkillTemplateUI::ClearNew);
            templates.emplace_back(&row);
        }
        templates[i]->Setup(*cards[i]);
        const bool isOwned = templates[i]->Record().count > 0;
        templates[i]->Object().SetActive(isOwned);
        isEmpty &= !isOwned;
    }
    nothing->SetActive(isEmpty);
}

}  // namespace collection
