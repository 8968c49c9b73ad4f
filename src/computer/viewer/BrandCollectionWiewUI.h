#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace computer {

/// What lies over the ring of the collection: which cars hang there in which order, how many of them the player has,
/// and the way round.
class BrandCollectionWiewUI : public engine::Component {
public:
    engine::Event<> onChoice;  // other cars are wanted
    engine::Ref<engine::Button> leftArrow, rightArrow, closeButton, listButton, skillCardsButton;

    std::vector<engine::Ref<core::ProductScriptableObjects>> Cars() const;
    /// Goes on to a series of which the player has a car, if they have none of this one; or so many copies of one.
    void ChooseOwnedSeries(int copies = 1);
    bool AnyDropDownExpanded() const;
    /// How many of `cars` the player has, and of all that there are.
    void ShowCounts(const std::vector<engine::Ref<core::ProductScriptableObjects>>& cars);

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::Dropdown> orderDropDown, filterDropDown, showAllCarDropDown;
    engine::Ref<engine::Label> allSeriesTotalCollectionCountText, seriesText, totalCollectionCountText;
    engine::Ref<engine::UiImage> totalCollectionBar;

    BOOST_DESCRIBE_CLASS(BrandCollectionWiewUI, (engine::Component), (), (),
                         (leftArrow, rightArrow, closeButton, listButton, skillCardsButton, orderDropDown,
                          filterDropDown, showAllCarDropDown, allSeriesTotalCollectionCountText, seriesText,
                          totalCollectionCountText, totalCollectionBar))
};

}  // namespace computer
