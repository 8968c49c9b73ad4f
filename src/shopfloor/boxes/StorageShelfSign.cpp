#include "shopfloor/boxes/StorageShelfSign.h"

#include "engine/data/describe.h"
#include "engine/ui/Theme.h"
#include "shopfloor/boxes/StorageShelfPoint.h"

namespace shopfloor {

REGISTER_COMPONENT(StorageShelfSign)

void StorageShelfSign::WhenCreated() {
    buttons[first].has = false;
    buttons[second].has = true;
    buttons[second].text = {"General5", "Delete Tag"};
    buttons[second].key = engine::Key::R;
}

void StorageShelfSign::SetSign(const core::ProductScriptableObjects& product, int count) {
    productCountText->SetText(std::to_string(count));
    productCountText->SetColor(engine::Theme::GetColor(count > 0 ? "night" : "tomato"));
    productPicture->SetPicture(product.productData.marketIcon);
    Object().SetActive(true);
}

void StorageShelfSign::RemoveSign() {
    GetComponentInParent<StorageShelfPoint>(true)->AssignedSignTag = -1;
    Object().SetActive(false);
}

void StorageShelfSign::OnInteractSecondButton(player::ICharacter& character) {
    Interactable::OnInteractSecondButton(character);
    RemoveSign();
}

}  // namespace shopfloor
