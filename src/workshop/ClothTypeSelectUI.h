#pragma once

#include "workshop/StickersUI.h"

namespace workshop {

/// Tries a garment and a pattern on a dummy. The choice isn't kept.
class ClothTypeSelectUI : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenEnabled() override { UpdateUI(); }

private:
    using Rows = std::vector<engine::Ref<StickerTemplate>>;
    void AddRows(Rows& rows, std::size_t count, engine::Transform& parent, std::size_t& selected);
    void UpdateUI();
    /// Dims what the season pass still has to bring. Whether it is open.
    static bool ShowOpen(StickerTemplate& row, const std::string& specialId, bool unlockByClothingPass);

    std::size_t selectedProduct = 0, selectedTexture = 0;
    engine::Ref<core::ProductPaintSettingsScriptableObject> productPaintSettingsScriptableObject;
    engine::Ref<engine::ToggleGroup> people;  // man, woman
    engine::Ref<engine::Template> clothTemplate;
    engine::Ref<engine::Transform> content, clothTextureContent;
    engine::Ref<engine::UiImage> dummy;
    Rows templates, clothTextureTemplates;

    BOOST_DESCRIBE_CLASS(ClothTypeSelectUI, (engine::Component), (), (),
                         (productPaintSettingsScriptableObject, people, clothTemplate, content, clothTextureContent,
                          dummy))
};

}  // namespace workshop
