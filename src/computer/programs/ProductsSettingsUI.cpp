#include "computer/programs/ProductsSettingsUI.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"

namespace computer {

using namespace engine;
using core::ProductType;

REGISTER_COMPONENT(ProductsSettingsUIContentTemplate)
REGISTER_COMPONENT(ProductsSettingsUI)

namespace {

std::string Dollars(float value) { return FormatMoney(Money(value), "N2"); }

/// Cars and skill cards come out of boxes; they are listed once the shop has some.
bool IsListed(const core::ProductData& product) {
    const core::ProductSaveData* prices = product.productSaveData();
    if (!prices || !prices->isUnlocked) return false;
    if (product.ShelfStock + product.StorageStock > 0) return true;
    return product.productType != ProductType::Car && product.productType != ProductType::Skill &&
           product.productType != ProductType::CombinedBoxes &&
           product.unlockLevel <= core::PlayerDatabase::Instance()->level;
}

/// The sign of its maker; empty for goods of the old owner's.
std::string MakersSign(const core::ProductData& product) {
    for (const auto& maker : core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList)
        for (const auto& made : maker->brandsData.productsOwnedBrand->productsOwnedBrandList)
            if (made->productData.specialId == product.specialId) return maker->brandsData.brandIcon;
    return "";
}

}  // namespace

void ProductsSettingsUIContentTemplate::Show(core::ProductData& product) {
    ProductData = &product;
    dressIcon->SetPicture(product.marketIcon);
    const std::string maker = MakersSign(product);
    brandIcon->Object().SetActive(!maker.empty());
    brandIcon->SetPicture(maker);
    dressNameText->SetText(product.Name());
    const auto show = [](Label& text, int count) {
        text.SetText(std::to_string(count));
        text.SetColor(Theme::GetColor(count > 0 ? "inkSoft" : "meaning.paper.loss"));
    };
    show(*storeStockCountValueText, product.ShelfStock);
    show(*storageStockCountValueText, product.StorageStock);
    priceText->SetText(Dollars(product.productSaveData()->currentPlayerSellPrice));
    Object().SetActive(true);
}

void ProductsSettingsUI::SetUp() {
    enterPriceButton->onClick.Add(this, &ProductsSettingsUI::OnChangedEnterPrice);
    inputField->onSubmit.Add(this, [this](const std::string&) { OnChangedEnterPrice(); });
    unitOrderDropdown->SetOptions({Phrase::Entry("LinnetGeneralTable/ListByStockFirstLowest"),
                                   Phrase::Entry("LinnetGeneralTable/ListByStockFirstLargest")});
    unitOrderDropdown->onChange.Add(this, &ProductsSettingsUI::OrderByUnit);
}

void ProductsSettingsUI::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    if (templates.empty()) SetUp();
    ListCategories();
}

void ProductsSettingsUI::ListCategories() {
    std::size_t count = 0;
    for (const auto& asset : core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList) {
        if (!IsListed(asset->productData)) continue;
        if (count == templates.size()) {
            auto& row = Instantiate(*contentTemplatePrefab, &*content).Need<ProductsSettingsUIContentTemplate>();
            row.button->onClick.Add(this, [this, &row] { Select(*row.ProductData); });
            templates.emplace_back(&row);
        }
        templates[count++]->Show(asset->productData);
    }
    for (std::size_t i = count; i < templates.size(); ++i) templates[i]->Object().SetActive(false);
    OrderByUnit();
    if (!selected && count > 0) selected = templates.front()->ProductData;
    if (selected) Select(*selected);
}

void ProductsSettingsUI::OrderByUnit() {
    std::stable_sort(
        templates.begin(), templates.end(), [most = unitOrderDropdown->Value() != 0](const auto& a, const auto& b) {
            if (a->Object().IsActive() != b->Object().IsActive()) return a->Object().IsActive();
            return most ? a->TotalStockCount() > b->TotalStockCount() : a->TotalStockCount() < b->TotalStockCount();
        });
    for (std::size_t i = 0; i < templates.size(); ++i)
        templates[i]->GetTransform().SetSiblingIndex(static_cast<int>(i));
}

void ProductsSettingsUI::Select(core::ProductData& product) {
    selected = &product;
    for (const auto& row : templates) row->chosen->SetActive(row->ProductData == selected);
    iconImage->SetPicture(product.marketIcon);
    modelNameText->SetText(product.Name());
    ShowPrices();
}

void ProductsSettingsUI::ShowPrices() {
    const core::ProductSaveData& prices = *selected->productSaveData();
    inputField->SetQuietly(Dollars(prices.currentPlayerSellPrice));
    productCostValueText->SetText(Dollars(prices.marketPriceStart));
    suggestedMarketPriceText->SetText(Dollars(prices.currentMarketPrice));
}

void ProductsSettingsUI::OnChangedEnterPrice() {
    if (!selected) return;
    const std::optional<float> price = shopfloor::ReadTypedPrice(inputField->GetText());
    if (!price) return ShowPrices();
    shopfloor::ChangePrice(*selected, *price, *priceUpdatedText);
    ListCategories();
}

}  // namespace computer
