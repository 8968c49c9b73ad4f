#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"

#include <vector>

namespace core {
struct ProductData;
}

namespace customers {

/// A line of the till's screen: one kind of goods.
class CashRegisterScreenContentTemplate : public engine::Component {
public:
    const core::ProductData* ProductData = nullptr;
    int ProductCount = 0;
    double ProductPrice = 0;  // dollars apiece

    void UpdateUI();

private:
    engine::Ref<engine::Label> modelNameText, modelCountText, modelPriceText;

    BOOST_DESCRIBE_CLASS(CashRegisterScreenContentTemplate, (engine::Component), (), (),
                         (modelNameText, modelCountText, modelPriceText))
};

/// What has been scanned for the customer at the front, and what it comes to: for the cashier as a list, for the
/// customer as a sum on the back.
class CashRegisterScreenUI : public engine::Component {
public:
    void ItemScanned(const core::ProductData& product, double price);
    void ResetUI();
    double GetTotalPrice() const;

protected:
    void WhenStarted() override { UpdateUI(); }

private:
    void UpdateUI();
    void ScrollTo(std::size_t row);

    std::vector<engine::Ref<CashRegisterScreenContentTemplate>> cashierUiTemplates;
    engine::Ref<engine::Template> row;
    engine::Ref<engine::Transform> rows;
    engine::Ref<engine::Label> countText, totalPriceText, digitalScreenBackText;

    BOOST_DESCRIBE_CLASS(CashRegisterScreenUI, (engine::Component), (), (),
                         (row, rows, countText, totalPriceText, digitalScreenBackText))
};

}  // namespace customers
