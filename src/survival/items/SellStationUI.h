#pragma once

#include "survival/items/StorageStation.h"

namespace survival {

/// A stand that buys things. What lies on it stays there when a game is saved meanwhile.
class SellStation : public StorageStation {
    BOOST_DESCRIBE_CLASS(SellStation, (StorageStation), (), (), ())
};

/// What shall be sold, and what it brings. What is left goes back to the player when it closes.
class SellStationUI : public StationUI<SellStation> {
public:
    int GetAllItemPrices() const;  // dollars
    void SellButtonClicked();

private:
    void Opened() override;
    void Closed() override;
    void UpdateTotalPriceText();

    engine::Ref<ItemContainerUI> m_ItemContainerUI;
    engine::Ref<engine::Label> m_TotalSellPriceText;
    engine::Ref<engine::Transform> linesParent;  // one line for each kind of thing
    engine::Ref<engine::Template> lineTemplate;

    BOOST_DESCRIBE_CLASS(SellStationUI, (StationUI<SellStation>), (SellButtonClicked), (),
                         (m_ItemContainerUI, m_TotalSellPriceText, linesParent, lineTemplate))
};

}  // namespace survival
