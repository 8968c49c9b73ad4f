#include "workshop/ShoppingBagModelSelectUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "ui/MessageDisplayerUI.h"
#include "workshop/CustomizationSaveData.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(ShoppingBagModelSelectUI)

void ShoppingBagModelSelectUI::WhenCreated() {
    for (std::size_t i = 0; i < productPaintSettingsScriptableObject->paintableShoppingBagDataList.size(); ++i) {
        auto& row = Instantiate(*bagTemplatePrefab, content.Get()).Need<StickerTemplate>();
        row.button->onClick.Add(this, [this, i] {
            selected = i;
            UpdateUI();
        });
        templates.emplace_back(&row);
    }
    colors->onChange.Add(this, [this](int) { UpdateUI(); });
}

void ShoppingBagModelSelectUI::WhenEnabled() {
    const CustomizationSaveData& designs = *CustomizationSaveData::Instance();
    const auto& bags = productPaintSettingsScriptableObject->paintableShoppingBagDataList;
    for (std::size_t i = 0; i < bags.size(); ++i)
        if (bags[i].ID == designs.shoppingBagId) selected = i;
    colors->ChooseQuietly(designs.isShoppingBagBlack);
    UpdateUI();
}

void ShoppingBagModelSelectUI::UpdateUI() {
    const auto& data = *productPaintSettingsScriptableObject;
    for (std::size_t i = 0; i < templates.size(); ++i) {
        const std::string shape =
            CustomizationSaveData::BagShape(data, data.paintableShoppingBagDataList[i].ID, colors->ChosenIndex() == 1);
        templates[i]->image->SetPicture("shape:" + shape);
        templates[i]->ShowChosen(i == selected);
    }
}

void ShoppingBagModelSelectUI::ApproveButtonClicked() {
    CustomizationSaveData& designs = *CustomizationSaveData::Instance();
    designs.shoppingBagId = productPaintSettingsScriptableObject->paintableShoppingBagDataList[selected].ID;
    designs.isShoppingBagBlack = colors->ChosenIndex() == 1;
    Sound::Play("ui/confirm");
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("Painting", "bagsInUse"));
}

}  // namespace workshop
