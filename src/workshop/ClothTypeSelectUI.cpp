/*
 * Fills two lists, garments and patterns, and shows the chosen pair on a dummy. Rows are made
 * once, in the order of the data, so one index serves for a row and its entry. A click or a change
 * of person only changes the selection; UpdateUI then redraws everything from it.
 */
#include "workshop/ClothTypeSelectUI.h"

#include "engine/data/describe.h"
#include "services/pass/ClothingPassManager.h"
#include "ui/MessageDisplayerUI.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(ClothTypeSelectUI)

void ClothTypeSelectUI::WhenCreated() {
    const auto& data = *productPaintSettingsScriptableObject;
    AddRows(templates, data.paintableProductsTypeList.size(), *content, selectedProduct);
    AddRows(clothTextureTemplates, data.designTexturesList.size(), *clothTextureContent, selectedTexture);
    people->onChange.Add(this, [this](int) { UpdateUI(); });
}

void ClothTypeSelectUI::AddRows(Rows& rows, std::size_t count, Transform& parent, std::size_t& selected) {
    for (std::size_t i = 0; i < count; ++i) {
        auto& row = Instantiate(*clothTemplate, &parent).Need<StickerTemplate>();
        // selected is kept by reference and used long after AddRows has returned, so it must be a
        // member. The index is copied, as each row needs its own.
        row.button->onClick.Add(this, [this, &row, &selected, i] {
            // The alpha that ShowOpen set serves as the lock: 0.3 is refused, 1 is accepted.
            // Fading the image for another reason would block the row.
            if (row.image->GetColor().a < 1)
                return ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("Painting", "fromPass"));
            selected = i;
            UpdateUI();
        });
        rows.emplace_back(&row);
    }
}

bool ClothTypeSelectUI::ShowOpen(StickerTemplate& row, const std::string& specialId, bool unlockByClothingPass) {
    const auto* pass = services::ClothingPassManager::Instance();
    // Without a pass manager, designs of the pass stay locked.
    const bool isOpen = !unlockByClothingPass || (pass && pass->HasDesign(specialId));
    row.image->SetAlpha(isOpen ? 1.0f : 0.3f);
    return isOpen;
}

void ClothTypeSelectUI::UpdateUI() {
    const auto& data = *productPaintSettingsScriptableObject;
    const auto person = people->ChosenIndex() == 1 ? core::PersonType::Woman : core::PersonType::Man;
    const auto fits = [&](std::size_t i) { return data.paintableProductsTypeList[i].personType == person; };
    // After a change of person the old garment may not fit. Counting down leaves the lowest index
    // that fits: with 1, 3 and 4 fitting, it ends at 1.
    if (!fits(selectedProduct))
        for (std::size_t i = templates.size(); i-- > 0;)
            if (fits(i)) selectedProduct = i;  // the first one is always open
    // Added to the garment's icon below, so that one picture shows both. The list of designs must
    // not be empty.
    const std::string pattern = " pattern='pattern " + data.designTexturesList[selectedTexture].specialId + "'";
    for (std::size_t i = 0; i < templates.size(); ++i) {
        const core::PaintableProductData& garment = data.paintableProductsTypeList[i];
        templates[i]->Object().SetActive(fits(i));
        templates[i]->image->SetPicture(garment.icon);
        templates[i]->ShowChosen(i == selectedProduct);
        ShowOpen(*templates[i], garment.specialId, garment.unlockByClothingPass);
        if (i == selectedProduct) dummy->SetPicture(garment.icon + pattern);
    }
    for (std::size_t i = 0; i < clothTextureTemplates.size(); ++i) {
        const core::DesignTextureData& texture = data.designTexturesList[i];
        clothTextureTemplates[i]->image->SetPicture(texture.icon);
        clothTextureTemplates[i]->ShowChosen(i == selectedTexture);
        ShowOpen(*clothTextureTemplates[i], texture.specialId, texture.unlockByClothingPass);
    }
}

}  // namespace workshop
