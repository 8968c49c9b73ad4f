#include "office/building/OfficeCustomizeManager.h"

#include "business/Night.h"
#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/text.h"
#include "office/GameSettings.h"
#include "ui/MessageDisplayerUI.h"

namespace office {

using namespace engine;
using core::OpenScreens;

REGISTER_COMPONENT(OfficeSignModelContentTemplate)
REGISTER_COMPONENT(OfficeSignModelUI)
REGISTER_COMPONENT(OfficeInsideDesign)
REGISTER_COMPONENT(OfficeOutsideDesign)
REGISTER_COMPONENT(OfficeCustomizeManager)

namespace {

bool Pay(Money price) {
    if (core::PlayerDatabase::Instance()->TryBuy(price, true)) return true;
    ui::MessageDisplayerUI::ShowNotEnoughMoney();
    return false;
}

}  // namespace

// Designs on cards

void OfficeSignModelContentTemplate::Setup(const OfficeDesignItem& design) {
    image->SetPicture(design.buttonSprite);
    image->SetColor(design.material ? design.material->GetColor() : Color());
}

void OfficeSignModelContentTemplate::Mark(bool chosen) {
    outline->SetActive(chosen);
    button->SetInteractable(!chosen);
}

void OfficeSignModelUI::WhenCreated() { buyButton->onClick.Add(this, &OfficeSignModelUI::BuyButtonClicked); }

void OfficeSignModelUI::Open(OfficeDesignPart newPart) {
    part = newPart;
    Object().SetActive(true);
    const auto& designs = GameSettings::Instance()->officeDesignSettings.ListOf(part);
    while (templates.size() < designs.size()) {
        auto& made = Instantiate(*templatePrefab, &*content).Need<OfficeSignModelContentTemplate>();
        made.button->onClick.Add(this, [this, index = static_cast<int>(templates.size())] { Select(index); });
        templates.emplace_back(&made);
    }
    for (std::size_t i = 0; i < templates.size(); ++i) {
        templates[i]->Object().SetActive(i < designs.size());
        if (i < designs.size()) templates[i]->Setup(designs[i]);
    }
    Select(officeController->Worn(part));
}

void OfficeSignModelUI::Select(int index) {
    for (const auto& card : templates) card->UnSelect();
    templates[static_cast<std::size_t>(index)]->Selected();
    chosen = index;
    if (officeController->IsBought(part, index)) officeController->Wear(part, index);
    else officeController->Show(part, index);
    UpdateBuyButtonStatus();
}

Money OfficeSignModelUI::Price() const {
    const auto& designs = GameSettings::Instance()->officeDesignSettings.ListOf(part);
    return Money(designs[static_cast<std::size_t>(chosen)].price);
}

void OfficeSignModelUI::UpdateBuyButtonStatus() {
    payRow->SetActive(!officeController->IsBought(part, chosen));
    buyButtonPriceText->SetText(FormatMoney(Price()));
}

void OfficeSignModelUI::BuyButtonClicked() {
    if (officeController->IsBought(part, chosen) || !Pay(Price())) return;
    officeController->Wear(part, chosen);
    UpdateBuyButtonStatus();
}

// Both sides

void OfficeDesignTab::WhenCreated() { tapButtons->onChange.Add(this, &OfficeDesignTab::OpenPart); }

void OfficeDesignTab::OpenUI() {
    Object().SetActive(true);
    OpenPart(tapButtons->ChosenIndex());
}

void OfficeDesignTab::OpenPart(int index) {
    const Part& part = parts.at(static_cast<std::size_t>(index));
    GetComponentInParent<OfficeCustomizeManager>()->LookFrom(part.view);
    if (part.designs) signModelUI->Open(*part.designs);
    else signModelUI->Object().SetActive(false);
}

// The sign's words

void OfficeOutsideDesign::WhenCreated() {
    OfficeDesignTab::WhenCreated();
    using Words = OfficeController::Words;
    inputField->onChange.Add(this, [this](std::string text) {
        Preview(&Words::text, OfficeController::tabelaNameValueOnUpdate, std::move(text));
    });
    textSpaceSlider->onChange.Add(
        this, [this](float value) { Preview(&Words::space, OfficeController::tabelaTextSpaceValueOnUpdate, value); });
    textSizeSlider->onChange.Add(
        this, [this](float value) { Preview(&Words::size, OfficeController::tabelaTextSizeValueOnUpdate, value); });
    for (Button* color : colors->GetComponentsInChildren<Button>(true))
        color->onClick.Add(this, [this, color] {
            Preview(&Words::color, OfficeController::tabelaColorValueOnUpdate, Theme::GetColor(color->Name()));
        });
    tableBuyButton->onClick.Add(this, &OfficeOutsideDesign::ClickedTableBuyButton);
}

template <class T>
void OfficeOutsideDesign::Preview(T OfficeController::Words::*value, Event<T>& update, T now) {
    edited.*value = now;
    update.Raise(std::move(now));
    tableBuyButton->Object().Parent()->SetActive(true);
}

void OfficeOutsideDesign::OpenPart(int index) {
    OfficeDesignTab::OpenPart(index);
    const bool writes = !parts[static_cast<std::size_t>(index)].designs;
    tableUiParent->SetActive(writes);
    if (!writes) return;
    edited = officeController->SignWords();
    inputField->SetQuietly(edited.text.empty() ? Texts::Get("OldOffice/signText") : edited.text);
    textSpaceSlider->SetQuietly(edited.space);
    textSizeSlider->SetQuietly(edited.size);
    tablePriceText->SetText(FormatMoney(GameSettings::Instance()->officeDesignSettings.tabelaNameBuyPrice));
    tableBuyButton->Object().Parent()->SetActive(false);
}

void OfficeOutsideDesign::ClickedTableBuyButton() {
    if (!Pay(Money(GameSettings::Instance()->officeDesignSettings.tabelaNameBuyPrice))) return;
    OfficeController::tabelaBuyButtonOnClick.Raise(edited.text, edited.space, edited.color, edited.size);
    Sound::Play("shop/sign");
    tableBuyButton->Object().Parent()->SetActive(false);
    core::GAFerrow::SendEvent("OfficeTabelaBuy");
}

// The screen

void OfficeCustomizeManager::WhenCreated() {
    business::Night::OnDailyReportOpen.AddWhileEnabled(this, &OfficeCustomizeManager::CloseUI);
    places->onChange.Add(this, &OfficeCustomizeManager::OpenTab);
    closeButton->onClick.Add(this, &OfficeCustomizeManager::CloseUI);
}

void OfficeCustomizeManager::OpenUI() {
    if (customizeCanvas->IsVisible()) return;
    PlaceViews();
    customizeCanvas->Open();
    OpenTab(places->ChosenIndex());
}

/// The screen lies on the side on which one begins to read, and what is designed is seen beside it.
void OfficeCustomizeManager::PlaceViews() {
    if (Interface::RightToLeft() == isMirrored) return;
    isMirrored = !isMirrored;
    constexpr float aside = 15;  // degrees from the middle of the picture to that of the free part
    for (Transform* view : views->Children())
        view->SetRotation(AngleAxis(isMirrored ? 2 * aside : -2 * aside, up) * view->Rotation());
}

void OfficeCustomizeManager::OpenTab(int index) {
    OfficeDesignTab &inside = *officeInsideDesign, &outside = *officeOutsiceDesign;
    (index == 0 ? outside : inside).CloseUI();
    (index == 0 ? inside : outside).OpenUI();
}

void OfficeCustomizeManager::LookFrom(SceneObject* view) {
    officeController->ShowWorn();
    OpenScreens::Open(this, {.hud = core::Hud::TopBar, .camera = view, .back = [this] { CloseUI(); }});
}

void OfficeCustomizeManager::CloseUI() {
    if (!customizeCanvas->IsVisible()) return;
    customizeCanvas->Close();
    OpenScreens::Close(this);
    officeController->ShowWorn();
}

}  // namespace office
