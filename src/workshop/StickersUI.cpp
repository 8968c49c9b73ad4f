#include "workshop/StickersUI.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"

namespace workshop {

using namespace engine;

REGISTER_COMPONENT(StickerTemplate)
REGISTER_COMPONENT(StickersUI)

StickerTemplate& StickerSheet::Add() {
    auto& one = Instantiate(*stickerTemplatePrefab, content.Get()).Need<StickerTemplate>();
    one.button->onClick.Add(this, [this, &one] { OnStickerSelected(one); });
    return *templates.emplace_back(&one);
}

void StickerSheet::OnStickerSelected(StickerTemplate& one) {
    if (lastSelectedSticker) lastSelectedSticker->ShowChosen(false);
    lastSelectedSticker = &one;
    one.ShowChosen(true);
    stickerDecal->SetSticker(std::make_shared<const Picture>(one.image->GetImage()->picture));
}

void StickerSheet::Remove(StickerTemplate& one) {
    std::erase(templates, &one);
    Destroy(&one.Object());
}

void StickersUI::WhenCreated() {
    const core::StickersData& stickers = productPaintSettingsScriptableObject->stickersData;
    for (const std::string& picture : stickers.defaultStickersList) Add().image->SetPicture(picture);
    for (const auto& sticker : stickers.unlockableStickersList)
        Add().image->SetPicture(sticker->unlockableStickerData.stickerSprite);
}

void StickersUI::WhenEnabled() {
    if (!templates.empty()) OnStickerSelected(lastSelectedSticker ? *lastSelectedSticker : *templates.front());
}

}  // namespace workshop
