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

}  // namespace office
