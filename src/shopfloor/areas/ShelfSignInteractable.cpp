#include "shopfloor/areas/ShelfSignInteractable.h"

#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/areas/ProductPriceChangeUI.h"

namespace shopfloor {

REGISTER_COMPONENT(ShelfSignInteractable)

void ShelfSignInteractable::WhenCreated() {
    signControllerShelf = GetComponent<SignControllerShelf>();
    buttons[first].text = {"General5", "Enter Price"};
    buttons[second].text = {"General5", "Delete Tag"};
    buttons[second].key = engine::Key::R;
}

void ShelfSignInteractable::OnHoverStart(player::ICharacter& character) {
    Interactable::OnHoverStart(character);
    SetHasButton(signControllerShelf->placedProductCount == 0, second);
}

void ShelfSignInteractable::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    auto* dialog = engine::World::Get().FindFirst<ProductPriceChangeUI>(true);
    if (dialog && signControllerShelf->productScriptableObject)
        dialog->OpenUI(signControllerShelf->productScriptableObject->productData, signControllerShelf);
}

void ShelfSignInteractable::OnInteractSecondButton(player::ICharacter& character) {
    Interactable::OnInteractSecondButton(character);
    PlaceableInteractInfoBase& board = *signControllerShelf->placeableInteractInfoBase;
    if (board.placedProductsCount > 0) return;
    board.lastProductSpecialId = -1;
    signControllerShelf->SetSign(0, board.lastProductSpecialId, board);
}

}  // namespace shopfloor
