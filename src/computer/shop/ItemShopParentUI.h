#pragma once

#include "computer/shop/ItemShopCartUI.h"
#include "ui/PanelSelection.h"

namespace computer {

/// The shop program: several shops in tabs, and one cart for all of them.
class ItemShopParentUI : public ui::PanelSelection {
public:
    void OpenUI() override;

private:
    engine::Ref<ItemShopCartUI> cartUI;

    BOOST_DESCRIBE_CLASS(ItemShopParentUI, (ui::PanelSelection), (), (), (cartUI))
};

}  // namespace computer
