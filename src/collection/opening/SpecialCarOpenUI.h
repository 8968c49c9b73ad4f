#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace collection {

/// What lies over the cards of a box: how many cars of its series one owns, how rare the last card was, and what all of
/// them are worth.
class SpecialCarOpenUI : public engine::Component {
public:
    engine::Ref<engine::Button> closeButton, allTurnButton;
    engine::Ref<engine::Button> x2AdsButton;  // the dearest car once more, for a video
    engine::Ref<engine::SceneObject> shareButton;

    /// Cards fly faster. A wish of the player's from level 5 on; before that one should see what happens.
    static bool IsQuick();

    /// For boxes of skill cards there is nothing to read.
    void ShowCars(bool on);
    /// Counts what the player owns now of the cars that the box may hold.
    void CollectionInfoUpdate(const core::ProductData& box);
    /// One more, whose card has just arrived.
    void AddToCollectionInfo();
    engine::Vec2 CollectionPlace() const;  // on the screen

    /// Moves the cursor to a rarity.
    void MoveToPoint(int index);
    /// Counts up to the sum.
    void UpdatePrice(float targetValue, float seconds);
    /// Says what a click does to whoever waits for a while: an entry of the table Opening. Empty: nothing any more.
    void ShowHint(const std::string& entry);
    /// For the next box.
    void Clear();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void EachFrame() override;

private:
    void ShowCollectionInfo();

    int owned = 0, all = 0;
    engine::Ref<engine::Label> collectionInfoText, priceText;
    engine::Ref<engine::Element> collectionInfoImage, rarityCursorImage;
    engine::Ref<engine::SceneObject> priceObject, hint;
    engine::Ref<engine::Label> hintText;
    engine::Ref<engine::Toggle> animationToggle;
    std::vector<engine::Ref<engine::Element>> targetPositions;  // from common to special

    BOOST_DESCRIBE_CLASS(SpecialCarOpenUI, (engine::Component), (closeButton, allTurnButton, x2AdsButton, shareButton),
                         (),
                         (collectionInfoText, priceText, collectionInfoImage, rarityCursorImage, priceObject, hint,
                          hintText, animationToggle, targetPositions))
};

}  // namespace collection
