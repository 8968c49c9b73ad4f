#include "computer/programs/ProductsSettingsUI.h"

#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/text/Format.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"

namespace computer {

using namespace engine;
using core::ProductType;

REGISTER_COMPONENT(ProductsSettingsUIContentTemplate)
REGISTER_COMPONENT(ProductsSettingsUI)

namespace {

/// By what the list can be filtered. The first entry is everything.
enum class Kind { All, Boxes, Cars, SkillCards, Others };
const std::vector<Phrase> kindNames = {Phrase::Entry("Computer/allKinds"), Phrase::Entry("Computer/kindBoxes"),
                                       Phrase::Entry("Computer/kindCars"), Phrase::Entry("Computer/skillCards"),
                                       Phrase::Entry("Computer/kindOthers")};

Kind KindOf(const core::ProductData& product) {
    switch (product.productType) {
        case ProductType::CarSupriseBox:
        case ProductType::MegaSupriseBox:
        case ProductType::CombinedBoxes:
            return Kind::Boxes;
        case ProductType::Car:
            return Kind::Cars;
        case ProductType::Skill:
        case ProductType::SkillSupriseBox:
            return Kind::SkillCards;
        default:
            return Kind::Others;
    }
}

/// What can't be ordered, like the cars out of the boxes, is listed while the shop has some.
bool CanBePriced(const core::ProductData& product) {
    const core::ProductSaveData* prices = product.productSaveData();
    return prices && prices->isUnlocked &&
           (product.ShelfStock + product.StorageStock > 0 || core::ContainerManager::Instance()->CanBeOrdered(product));
}

/// The sign of its maker, or of the maker whose boxes it comes out of. Empty for goods of the old owner's, and for the
/// box that is the sign itself.
std::string MakersSign(const core::ProductData& product) {
    const auto is = [&](const auto& other) { return other->productData.specialId == product.specialId; };
    const core::ContainerManager& catalogue = *core::ContainerManager::Instance();
    for (const auto* makers : {&*catalogue.baseBrandsScriptableObjects, &*catalogue.skillBrandsSciprtableObjects})
        for (const auto& maker : makers->allBrandsDataList)
            for (const auto& made : maker->brandsData.productsOwnedBrand->productsOwnedBrandList) {
                const core::ProductData& box = made->productData;
                if (!is(made) && std::ranges::none_of(box.productsOwnedList, is) &&
                    std::ranges::none_of(box.skillList, is))
                    continue;
                const std::string& sign = maker->brandsData.brandIcon;
                return sign == product.marketIcon ? "" : sign;
            }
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
    priceText->SetText(FormatMoney(product.productSaveData()->currentPlayerSellPrice));
    Object().SetActive(true);
}

void ProductsSettingsUI::SetUp() {
    enterPriceButton->onClick.Add(this, &ProductsSettingsUI::OnChangedEnterPrice);
    inputField->onSubmit.Add(this, [this](const std::string&) { OnChangedEnterPrice(); });
    core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, [this] {
        const std::string typed = inputField->GetText();
        ListCategories();
        inputField->SetQuietly(typed);
    });
    kindDropdown->SetOptions(kindNames);
    kindDropdown->onChange.Add(this, &ProductsSettingsUI::ListCategories);
    unitOrderDropdown->SetOptions({Phrase::Entry("LinnetGeneralTable/ListByStockFirstLowest"),
                                   Phrase::Entry("LinnetGeneralTable/ListByStockFirstLargest")});
    unitOrderDropdown->onChange.Add(this, &ProductsSettingsUI::OrderByUnit);
}

void ProductsSettingsUI::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    if (templates.empty()) SetUp();
    ListCategories();
}

bool ProductsSettingsUI::IsListed(const core::ProductData& product) const {
    const auto kind = static_cast<Kind>(kindDropdown->Value());
    return (kind == Kind::All || kind == KindOf(product)) && CanBePriced(product);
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
    nothing->SetActive(count == 0);
    OrderByUnit();
    const auto isSelected = [&](const auto& row) { return row->Object().IsActive() && row->ProductData == selected; };
    if (count > 0 && !std::ranges::any_of(templates, isSelected)) selected = templates.front()->ProductData;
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
    iconImage->SetImage(Image::Get(product.marketIcon));  // now: its turn would come after all rows
    modelNameText->SetText(product.Name());
    ShowPrices();
}

void ProductsSettingsUI::ShowPrices() {
    const core::ProductSaveData& prices = *selected->productSaveData();
    inputField->SetQuietly(FormatMoney(prices.currentPlayerSellPrice));
    productCostValueText->SetText(FormatMoney(prices.marketPriceStart));
    suggestedMarketPriceText->SetText(FormatMoney(prices.currentMarketPrice));
}

void ProductsSettingsUI::OnChangedEnterPrice() {
    if (!selected) return;
    const std::optional<float> price = shopfloor::ReadTypedPrice(inputField->GetText());
    if (!price) return ShowPrices();
    shopfloor::ChangePrice(*selected, *price, *priceUpdatedText);
    ListCategories();
}

}  // namespace computer
