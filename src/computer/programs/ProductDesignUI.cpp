#include "computer/programs/ProductDesignUI.h"

#include "computer/ComputerUI.h"
#include "computer/shop/GoodsCard.h"
#include "computer/shop/ItemShopCartUI.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"
#include "workshop/CustomizationSaveData.h"
#include "workshop/PaintWorkbench.h"

namespace computer {

using namespace engine;
using shopfloor::LinnetController;
using workshop::CustomizationSaveData;

REGISTER_COMPONENT(ProductDesignSlotTemplate)
REGISTER_COMPONENT(ProductDesignUI)

core::ProductData& ProductDesignSlotTemplate::Product() const { return slot->slotData.product->productData; }

bool ProductDesignSlotTemplate::IsUnlocked() const {
    return CustomizationSaveData::Instance()->IsUnlocked(slot->slotData);
}

void ProductDesignSlotTemplate::UpdateUI(bool isChosen) {
    const core::SlotData& data = slot->slotData;
    const core::ProductData& product = Product();
    const bool isUnlocked = IsUnlocked();
    chosen->SetActive(isChosen);
    dressIcon->SetPicture(product.marketIcon);
    brandIcon->SetPicture(data.brandLogo);
    specialDesignHeaderName->SetText(product.Name());
    dressGenderAndTypeText->SetText(data.brandName);
    unlockedParent->SetActive(isUnlocked);
    lockedParent->SetActive(!isUnlocked);
    levelInfo->SetActive(!isUnlocked && core::PlayerDatabase::Instance()->level < data.unlockLevel);
    levelText->SetText(
        {"{level} " + std::to_string(data.unlockLevel), {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
    unlockPriceText->SetText(FormatDollars(data.unlockPrice));
    packText->SetText(std::to_string(product.GetPackCount(false)) + "x");
    productBuyPriceText->SetText(FormatMoney(product.GetPackPrice(false)));
    GoodsCard::ShowCount(*storeStockTextValue, product.ShelfStock);
    GoodsCard::ShowCount(*storageStockTextValue, product.StorageStock);
}

void ProductDesignUI::WhenCreated() {
    LinnetController::OnProductStockUpdated.AddWhileEnabled(this, &ProductDesignUI::UpdateUI);
    core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &ProductDesignUI::UpdateUI);
}

void ProductDesignUI::OpenUI() {
    if (templates.empty()) CreateSlots();
    ComputerWindowTab::OpenUI();
    UpdateUI();
}

void ProductDesignUI::CreateSlots() {
    computerUI = GetComponentInParent<ComputerUI>(true);
    itemShopCartUi = computerUI->GetComponentInChildren<ItemShopCartUI>(true);
    auto all = slots->allPaintSlotDataList;
    std::stable_sort(all.begin(), all.end(),
                     [](const auto& a, const auto& b) { return a->slotData.unlockLevel < b->slotData.unlockLevel; });
    for (const auto& slot : all) {
        auto& design = Instantiate(*slotTemplatePrefab, content.Get()).Need<ProductDesignSlotTemplate>();
        design.slot = slot;
        design.button->onClick.Add(this, [this, &design] { Selected(design); });
        templates.emplace_back(&design);
    }
    lastSelectedContenItem = templates.front();
}

void ProductDesignUI::UpdateUI() {
    for (const auto& design : templates) design->UpdateUI(design == lastSelectedContenItem);
    const bool isUnlocked = lastSelectedContenItem->IsUnlocked();
    const core::SlotData& slot = lastSelectedContenItem->slot->slotData;
    unlockButton->Object().SetActive(!isUnlocked);
    unlockButton->SetInteractable(core::PlayerDatabase::Instance()->level >= slot.unlockLevel);
    for (const auto& button : {customizeButton, customizeCardButton, addToCartButton})
        button->Object().SetActive(isUnlocked);
    const int units = itemShopCartUi->GetTotalItemCountInCart();
    cartButton->Object().SetActive(units > 0);
    cartButton->SetText(std::to_string(units));
}

void ProductDesignUI::Selected(ProductDesignSlotTemplate& design) {
    lastSelectedContenItem = &design;
    UpdateUI();
}

void ProductDesignUI::UnlockButtonClick() {
    if (CustomizationSaveData::Instance()->TryUnlock(lastSelectedContenItem->slot->slotData)) UpdateUI();
    else ui::MessageDisplayerUI::ShowNotEnoughMoney();
}

void ProductDesignUI::SelectedItemAddToCart() {
    itemShopCartUi->AddCart(lastSelectedContenItem->Product(), false);
    UpdateUI();
    Transform& swelling = cartButton->GetTransform();
    Tweens::Stop(swelling);
    swelling.SetLocalScale(Vec3(1));
    Tween::Scale(swelling, {1.1f, 1.1f, 1}, 0.1f)
        .SetEase(Ease::OutSine)
        .SetLoops(2, TweenLoop::BackAndForth)
        .InRealTime();
}

void ProductDesignUI::OpenCart() {
    computerUI->OpenMainScreen();
    computerUI->OpenProgramByName("shop");
}

/// The computer makes room for the view of the car.
void ProductDesignUI::LeaveForPainting(bool itsCard) {
    computerUI->StopExitInput = true;
    computerUI->Object().SetActive(false);
    World::Get().FindFirst<workshop::DesignStudio>()->Paint(*lastSelectedContenItem->slot->slotData.product, itsCard,
                                                            [this] { ComeFromPaintScene(); });
}

void ProductDesignUI::ComeFromPaintScene() {
    computerUI->Object().SetActive(true);
    computerUI->StopExitInput = false;
    UpdateUI();
}

}  // namespace computer
