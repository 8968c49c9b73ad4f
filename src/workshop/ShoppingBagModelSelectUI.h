#pragma once

#include "workshop/StickersUI.h"

namespace workshop {

/// Which bag customers take home what they have paid: one of the catalogue's models, white or black.
class ShoppingBagModelSelectUI : public engine::Component {
public:
    void ApproveButtonClicked();  // from now on

protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    void UpdateUI();

    std::size_t selected = 0;
    engine::Ref<core::ProductPaintSettingsScriptableObject> productPaintSettingsScriptableObject;
    engine::Ref<engine::Template> bagTemplatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::ToggleGroup> colors;  // white, black
    std::vector<engine::Ref<StickerTemplate>> templates;

    BOOST_DESCRIBE_CLASS(ShoppingBagModelSelectUI, (engine::Component), (ApproveButtonClicked), (),
                         (productPaintSettingsScriptableObject, bagTemplatePrefab, content, colors))
};

}  // namespace workshop
