#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "player/Interactable.h"

namespace shopfloor {

/// Says what belongs on a place of a rack, and how many there are in the box that stands there. Hidden until the place
/// has got a product. The player can take it off, and the place is free for anything again.
class StorageShelfSign : public player::Interactable {
public:
    void SetSign(const core::ProductScriptableObjects& product, int count);
    void RemoveSign();

    void OnInteractSecondButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::Label> productCountText;
    engine::Ref<engine::UiImage> productPicture;

    BOOST_DESCRIBE_CLASS(StorageShelfSign, (player::Interactable), (), (), (productCountText, productPicture))
};

}  // namespace shopfloor
