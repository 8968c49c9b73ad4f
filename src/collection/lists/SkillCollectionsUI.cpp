#include "collection/lists/SkillCollectionsUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "engine/data/describe.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(SkillCollectionsUI)

void SkillCollectionsUI::OpenUI() {
    ComputerWindowTab::OpenUI();
    const auto cards = SkillTemplateUI::AllCards();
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
