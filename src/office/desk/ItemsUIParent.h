#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace office {

/// One line of the items page.
class ItemPercentSlot : public engine::Component {
public:
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Label> itemDescription, itemPercent, itemPricesText;

private:
    BOOST_DESCRIBE_CLASS(ItemPercentSlot, (engine::Component), (icon, itemDescription, itemPercent, itemPricesText), (),
                         ())
};

/// What turns up in old houses, the rarest first.
class ItemsUIParent : public engine::Component {
protected:
    void WhenEnabled() override { SpawnSlotItems(); }

private:
    void SpawnSlotItems();

    engine::Ref<engine::Template> itemsSlot;
    engine::Ref<engine::Transform> content;

    BOOST_DESCRIBE_CLASS(ItemsUIParent, (engine::Component), (), (), (itemsSlot, content))
};

/// Pictures to choose the desktop's background from.
class OfficeWallpapersUI : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    void ShowChosen();

    engine::Ref<engine::Template> slotPrefab;  // with a "Picture" and a "Chosen"
    engine::Ref<engine::Transform> content;

    BOOST_DESCRIBE_CLASS(OfficeWallpapersUI, (engine::Component), (), (), (slotPrefab, content))
};

/// The pictures that the player has taken, the newest first.
class PhotosPanelUI : public engine::Component {
protected:
    void WhenEnabled() override { LoadPictures(); }

private:
    void LoadPictures();

    engine::Ref<engine::Template> photoSlotPrefab;  // with a "Picture"
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> noPhotos;

    BOOST_DESCRIBE_CLASS(PhotosPanelUI, (engine::Component), (), (), (photoSlotPrefab, content, noPhotos))
};

}  // namespace office
