#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// A product in the list of the price program.
class ProductsSettingsUIContentTemplate : public engine::Component {
public:
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> chosen;
    core::ProductData* ProductData = nullptr;

    void Show(core::ProductData& product);
    int TotalStockCount() const { return ProductData->ShelfStock + ProductData->StorageStock; }

private:
    engine::Ref<engine::UiImage> dressIcon, brandIcon;
    engine::Ref<engine::Label> dressNameText, storeStockCountValueText, storageStockCountValueText, priceText;

    BOOST_DESCRIBE_CLASS(ProductsSettingsUIContentTemplate, (engine::Component), (button, chosen), (),
                         (dressIcon, brandIcon, dressNameText, storeStockCountValueText, storageStockCountValueText,
                          priceText))
};

/// The price program: all that the shop has or could order now, its stock, and what the shop asks for it. The chosen
/// product stays chosen when the list is sorted anew.
class ProductsSettingsUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;
    void OnChangedEnterPrice();  // as it was typed

private:
    void SetUp();
    void ListCategories();
    bool IsListed(const core::ProductData& product) const;
    void OrderByUnit();
    void Select(core::ProductData& product);
    void ShowPrices();

    engine::Ref<engine::Template> contentTemplatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> nothing;  // says that the list is empty
    engine::Ref<engine::Dropdown> kindDropdown, unitOrderDropdown;
    std::vector<engine::Ref<ProductsSettingsUIContentTemplate>> templates;  // as they are sorted
    core::ProductData* selected = nullptr;

    // Beside the list.
    engine::Ref<engine::UiImage> iconImage;
    engine::Ref<engine::Label> modelNameText, productCostValueText, suggestedMarketPriceText;
    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::Button> enterPriceButton;
    engine::Ref<engine::SceneObject> priceUpdatedText;

    BOOST_DESCRIBE_CLASS(ProductsSettingsUI, (ui::ComputerWindowTab), (OnChangedEnterPrice), (),
                         (contentTemplatePrefab, content, nothing, kindDropdown, unitOrderDropdown, iconImage,
                          modelNameText, productCostValueText, suggestedMarketPriceText, inputField, enterPriceButton,
                          priceUpdatedText))
};

}  // namespace computer
