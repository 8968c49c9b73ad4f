#include "race/screens/SkillSelectionPanel.h"

#include "collection/PlayerCollectionsManager.h"
#include "engine/data/describe.h"
#include "engine/ui/PanelMotion.h"
#include "race/RaceManager.h"
#include "race/table/RaceController.h"
#include "ui/MessageDisplayerUI.h"

namespace race {

using namespace engine;
using collection::SkillTemplateUI;

REGISTER_COMPONENT(SkillUI)
REGISTER_COMPONENT(SkillSlot)
REGISTER_COMPONENT(SkillSlotManager)
REGISTER_COMPONENT(SkillSelectionPanel)

void SkillUI::Unlocked() {
    for (const auto& part : {lockImageBG, lockImage, selectedImage}) part->SetActive(false);
    unlockedImage->SetActive(true);
}

void SkillUI::Locked() {
    for (const auto& part : {lockImageBG, lockImage}) part->SetActive(true);
    for (const auto& part : {selectedImage, unlockedImage}) part->SetActive(false);
}

void SkillUI::MakeSelected() {
    for (const auto& part : {lockImageBG, unlockedImage}) part->SetActive(false);
    selectedImage->SetActive(true);
}

void SkillSlot::WhenCreated() {
    giveBack->onClick.Add(this, [this] {
        if (!card) return;
        Put(nullptr);
        onGivenBack.Raise();
    });
}

void SkillSlot::Put(SkillTemplateUI* row) {
    card = row;
    if (row) skillImage->SetPicture(row->ProductScriptableObjects->productData.marketIcon);
    if (row) look->MakeSelected();
    else isLocked ? look->Locked() : look->Unlocked();
}

void SkillSlotManager::WhenCreated() {
    for (const auto& slot : slots) slot->onGivenBack.Add(this, &SkillSlotManager::Changed);
}

void SkillSlotManager::SetSlot(int skillSlotCount) {
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i]->isLocked = int(i) >= skillSlotCount;
    ClearSlots();
}

bool SkillSlotManager::SelectedSkill(SkillTemplateUI& row) {
    for (const auto& slot : slots)
        if (!slot->isLocked && !slot->Card()) {
            slot->Put(&row);
            Changed();
            return true;
        }
    return false;
}

void SkillSlotManager::ClearSlots() {
    for (const auto& slot : slots) slot->Put(nullptr);
    Changed();
}

int SkillSlotManager::Places() const {
    return int(std::count_if(slots.begin(), slots.end(), [](const auto& slot) { return !slot->isLocked; }));
}

std::vector<SkillTemplateUI*> SkillSlotManager::Cards() const {
    std::vector<SkillTemplateUI*> cards;
    for (const auto& slot : slots)
        if (slot->Card()) cards.push_back(slot->Card());
    return cards;
}

void SkillSlotManager::Changed() {
    const auto cards = Cards();
    taken->SetText(Text(cards.size(), " / ", Places()));
    if (RaceController* race = RaceManager::Instance() ? RaceManager::Instance()->raceController.Get() : nullptr) {
        race->playerSkillsList.clear();
        for (const SkillTemplateUI* card : cards)
            race->playerSkillsList.push_back(card->ProductScriptableObjects->productData.skillDataSO);
    }
    onChanged.Raise();
}

void SkillSelectionPanel::WhenCreated() { skillSlotManager->onChanged.Add(this, &SkillSelectionPanel::Listemplates); }

void SkillSelectionPanel::OpenUI() {
    Need<PanelMotion>().Open();
    info->SetText("");
    skillSlotManager->ClearSlots();
}

void SkillSelectionPanel::CloseUI() { Need<PanelMotion>().Close(); }

void SkillSelectionPanel::Listemplates() {
    if (templates.empty())
        for (const auto& card : SkillTemplateUI::AllCards()) {
            auto& row = Instantiate(*templatePrefab, &*content).Need<SkillTemplateUI>();
            row.ProductScriptableObjects = card;
            row.selectButton->onClick.Add(this, [this, &row] { SelectButton(row); });
            row.Need<PointerEvents>().onEnter.Add(this, [this, &row] { info->SetText(row.Skill().SkillInfoText); });
            templates.emplace_back(&row);
        }
    const auto cards = skillSlotManager->Cards();
    bool any = false;
    for (const auto& row : templates) {
        const bool picked = std::find(cards.begin(), cards.end(), row.Get()) != cards.end();
        row->SelectedCount = picked;
        row->Setup(*row->ProductScriptableObjects);
        row->ActiveDisablePickedGameobject(picked);
        row->selectButton->Object().SetActive(!picked);
        const bool isOwned = row->Record().count > 0;
        row->Object().SetActive(isOwned);
        any |= isOwned;
    }
    nothing->SetActive(!any);
}

void SkillSelectionPanel::SelectButton(SkillTemplateUI& row) {
    const auto refuse = [](const char* why) { ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get(why)); };
    const auto cards = skillSlotManager->Cards();
    if (int(cards.size()) >= skillSlotManager->Places()) return refuse("General6/Maximum number of abilities reached!");
    const auto isSameKind = [&](const auto* card) { return card->Skill().skillType == row.Skill().skillType; };
    if (std::any_of(cards.begin(), cards.end(), isSameKind))
        return refuse("General7/You can't select more than one skill of the same type!");
    row.ClearNew();
    skillSlotManager->SelectedSkill(row);
}

}  // namespace race
