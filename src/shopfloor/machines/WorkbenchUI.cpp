/*
 * Lets the player choose a rarity, how many of each car to keep and how many things to make, for
 * whichever ICardMachine opened the screen. A change of rarity or of the kept number runs through
 * UpdateUI, which counts the spare cards again and refits the count slider. Moving the count
 * slider merely rewrites its number. The machine pointer is set by OpenUI and dropped by CloseUI,
 * and the buttons do nothing without it.
 */
#include "shopfloor/machines/WorkbenchUI.h"

#include "cars/ToyCars.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "shopfloor/machines/machineParts.h"

namespace shopfloor {

using namespace engine;
using core::RarityValue;

REGISTER_COMPONENT(RarityTemplate)
REGISTER_COMPONENT(WorkbenchUI)

void RarityTemplate::UpdateTemplate(int spareCards, bool isSelected) {
    // The enum value doubles as the index into the list of rarities, so both must keep the same
    // order; at() throws for a value beyond the list.
    const std::string& name = cars::ToyCars::Rarities().at(std::size_t(RarityValue)).id;
    buttonText->SetRarity(name);
    buttonText->SetText(Phrase::Entry("InterfaceParts/" + name));
    countText->SetText(std::to_string(spareCards));
    button->SetInteractable(!isSelected);
    // UpdateUI comes here at every move of the keep slider. Without this return the scaling would
    // start again each time, though the selection is the same.
    if (selected->IsActive() == isSelected) return;
    selected->SetActive(isSelected);
    Tweens::Stop(GetTransform());
    Tween::Scale(GetTransform(), isSelected ? 1.04f : 1, 0.3f).SetEase(Ease::OutBack).InRealTime();
}

void WorkbenchUI::WhenCreated() {
    // Taken from the slider once, so that the first count matches what the slider shows before
    // anybody moves it.
    MinSelectableValue = int(minSelectableValueSlider->Value());
    minSelectableValueSlider->onChange.Add(this, &WorkbenchUI::MinSelectableValueOnChanged);
    packCountSlider->onChange.Add(this, &WorkbenchUI::SetCurrentCountText);
}

void WorkbenchUI::OpenUI(ICardMachine& newMachine, const Offer& offered) {
    machine = &newMachine;
    offer = offered;
    titleText->SetEntry("Machines/" + offer.words + "Title");
    packNameText->SetEntry("Machines/" + offer.words + "Count");
    buttonAction->SetEntry("Machines/" + offer.words + "Action");
    // The rows are made at the first opening and used again afterwards, whichever machine asks.
    if (rarityTemplates.empty()) CreateTemplates();
    panel->Open();
    UpdateUI();
}

void WorkbenchUI::CloseUI() {
    panel->Close();
    machine = nullptr;
}

void WorkbenchUI::CreateTemplates() {
    for (std::size_t i = 0; i < cars::ToyCars::Rarities().size(); ++i) {
        auto& one = Instantiate(*rarityTemplatePrefab, rarityTemplateContent).Need<RarityTemplate>();
        one.RarityValue = RarityValue(i);
        // The rarity is copied into the handler, as the loop's reference to the row is gone by the
        // time of a click.
        one.button->onClick.Add(this, [this, rarity = one.RarityValue] { SelectRarityButton(rarity); });
        rarityTemplates.emplace_back(&one);
    }
}

void WorkbenchUI::SelectRarityButton(RarityValue rarity) {
    rarityValue = rarity;
    UpdateUI();
}

void WorkbenchUI::MinSelectableValueOnChanged(float value) {
    MinSelectableValue = int(value);
    UpdateUI();
}

void WorkbenchUI::UpdateUI() {
    for (const auto& one : rarityTemplates)
        one->UpdateTemplate(int(SpareCards(one->RarityValue, MinSelectableValue).size()),
                            one->RarityValue == rarityValue);
    minSelectableValueText->SetText(std::to_string(MinSelectableValue));
    SelectPackCountSlider();
}

void WorkbenchUI::SelectPackCountSlider() {
    const collection::Cars spare = SpareCards(rarityValue, MinSelectableValue);
    const int cards = int(spare.size());
    // Whole things only, up to the machine's limit. With ten cards each and a limit of 12, 37
    // spare cards give 3, 125 give 12 and 9 give 0. At 0 both ends of the slider are 0 and the
    // action button is off.
    const int most = cards >= leastCards ? std::min(cards / offer.cardsEach, offer.most) : 0;
    packCountSlider->least = float(std::min(1, most));
    packCountSlider->most = float(most);
    // The value is written back once the limits have changed, and its text is refreshed by the
    // direct call further down.
    packCountSlider->SetQuietly(packCountSlider->Value());
    packCountSlider->SetInteractable(most > 1);
    buttonAction->SetInteractable(most > 0);
    minCountText->SetText(Phrase::Entry("Machines/least", {{"count", std::to_string(std::min(1, most))}}));
    maxCountText->SetText(Phrase::Entry("Machines/most", {{"count", std::to_string(most)}}));
    SetCurrentCountText();

    const collection::Cars all = collection::CarsOfRarity(
        core::ContainerManager::Instance()->baseProductsScriptableObjects->GetAllCarList(), rarityValue);
    // With nothing to spare, the first car of this rarity in the catalogue stands in, so the
    // catalogue needs at least one car of every rarity on offer.
    carsPicture->SetPicture((spare.empty() ? all : spare).front()->productData.marketIcon);
    const float price = RibbonBox(rarityValue).productData.productSaveData()->currentMarketPrice;
    ruleText->SetText(Phrase::Entry("Machines/" + offer.words + "Rule", {{"count", std::to_string(leastCards)},
                                                                         {"most", std::to_string(offer.most)},
                                                                         {"price", FormatDollars(price)}}));
    boxPicture->SetPicture(offer.picture.empty() ? RibbonBox(rarityValue).productData.marketIcon : offer.picture);
}

void WorkbenchUI::SetCurrentCountText() { currentCountText->SetText(std::to_string(int(packCountSlider->Value()))); }

void WorkbenchUI::PackButtonClick() {
    const int count = int(packCountSlider->Value());
    // Rarity and numbers go by value, so the machine may call CloseUI, which clears the pointer,
    // in the middle of this call.
    if (count > 0 && machine) machine->PackButtonClick(rarityValue, count, MinSelectableValue);
}

void WorkbenchUI::ExitButtonClicked() {
    if (machine) machine->Exit();
}

}  // namespace shopfloor
