#pragma once

#include "engine/base/Money.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace core {
struct ProductData;
}

namespace computer {

/// One thing for sale: its picture, how many come in a pack and how many are left, its price and the button that puts
/// it into the cart. Below the level that it needs it shows that level instead.
class GoodsCard : public engine::Component {
public:
    engine::Ref<engine::Button> addCartButton;
    engine::Ref<engine::Button> adButton;  // opens a locked thing at once, for a video

    void SetPicture(const std::string& picture, const engine::Phrase& name);
    void SetPackCount(int count);  // 1 is not shown
    /// What it stands on, unless an ordinary shelf will do.
    void ShowFurniture(const core::ProductData& product);
    /// The button for its chart, if its price drifts.
    void OfferChart(const core::ProductData& product, bool isBigBox);

    /// `videoOpensIt`: offers that, too.
    void ShowLocked(int level, bool videoOpensIt = false);
    void ShowPassOnly();  // the season pass brings it
    void ShowOpen(const std::string& price);
    void ShowStock(const core::ProductData& product);
    static void ShowCount(engine::Label& text, int count);  // red when there are none

private:
    engine::Ref<engine::Button> chartButton;
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Label> nameText, quantityText, priceText, levelText, shelfStockText, storageStockText,
        furnitureText;
    engine::Ref<engine::SceneObject> pack, furniture, levelInfo, stock, buy, unlockAdsButtonParent;

    BOOST_DESCRIBE_CLASS(GoodsCard, (engine::Component), (addCartButton, adButton), (),
                         (chartButton, icon, nameText, quantityText, priceText, levelText, shelfStockText,
                          storageStockText, furnitureText, pack, furniture, levelInfo, stock, buy,
                          unlockAdsButtonParent))
};

}  // namespace computer
