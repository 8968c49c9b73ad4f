#include "computer/shop/ItemShopParentUI.h"

#include "engine/data/describe.h"

namespace computer {

REGISTER_COMPONENT(ItemShopParentUI)

void ItemShopParentUI::OpenUI() {
    PanelSelection::OpenUI();
    cartUI->OpenUI();
}

}  // namespace computer
