#include "shopfloor/hands/DefaultProductCarryController.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/text/Texts.h"
#include "player/KeyboardUI.h"
#include "shopfloor/furniture/unpack.h"
#include "shopfloor/hands/InteractProductsHandler.h"
#include "ui/MessageDisplayerUI.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(OpenableProduct)
REGISTER_COMPONENT(DefaultProductCarryController)

namespace {

/// Says so while a product is held that can be opened.
void ShowPrompt(InteractProductsHandler* hands) {
    const ProductCarry* loose = hands->defaultProductCarryController;
    const ProductsInfoBase* held = loose ? loose->ProductToMove() : nullptr;
    player::KeyboardUI::Show("openProductFurniture", held && held->GetComponent<OpenableProduct>());
}
[[maybe_unused]] const bool listens = (InteractProductsHandler::ProductCarryingCountChanged.Add(ShowPrompt), true);

}  // namespace

void OpenableProduct::Open(PlaceableInteractInfoBase& hands) {
    // What is placed needs both hands.
    if (hands.placedProductsCount > 1)
        return ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("LinnetGeneralTable", "HandProductsFullMessage"));
    auto& product = Need<ProductsInfoBase>();
    hands.RemoveProduct(product);
    Object().SetActive(false);
    Unpack(*furniturePrefab, 0);
    product.DestroyProduct();
}

void DefaultProductCarryController::OnUpdate() {
    const auto* input = core::InputManager::Instance();
    if (core::OpenScreens::Any() || !Input::WentDown(input->GetInputKeycodeByType(core::InputKeyType::OpenSuprizeBox)))
        return;
    const ProductsInfoBase* product = ProductToMove();
    if (auto* openable = product ? product->GetComponent<OpenableProduct>() : nullptr) openable->Open(*this);
}

}  // namespace shopfloor
