#pragma once

#include "core/catalogue/ProductPaintSettingsScriptableObject.h"
#include "workshop/PaintTools.h"

namespace workshop {

/// One sticker in a sheet.
class StickerTemplate : public engine::Component {
public:
    engine::Ref<engine::Button> button, removeButton;
    engine::Ref<engine::UiImage> image;

    void ShowChosen(bool on) { chosen->SetActive(on); }

private:
    engine::Ref<engine::SceneObject> chosen;

    BOOST_DESCRIBE_CLASS(StickerTemplate, (engine::Component), (button, removeButton, image), (), (chosen))
};

/// A sheet of stickers. The chosen one is in the player's hand.
class StickerSheet : public engine::Component {
protected:
    StickerTemplate& Add();
    void OnStickerSelected(StickerTemplate& one);
    void Remove(StickerTemplate& one);

    engine::Ref<StickerTemplate> lastSelectedSticker;
    std::vector<engine::Ref<StickerTemplate>> templates;

    engine::Ref<PaintTools> stickerDecal;  // that puts them down
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Template> stickerTemplatePrefab;

    BOOST_DESCRIBE_CLASS(StickerSheet, (engine::Component), (), (stickerDecal, content, stickerTemplatePrefab), ())
};

/// Those that come with the game.
class StickersUI : public StickerSheet {
protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    engine::Ref<core::ProductPaintSettingsScriptableObject> productPaintSettingsScriptableObject;

    BOOST_DESCRIBE_CLASS(StickersUI, (StickerSheet), (), (), (productPaintSettingsScriptableObject))
};

}  // namespace workshop
