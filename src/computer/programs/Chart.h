#pragma once

#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/PanelMotion.h"

namespace core {
class ProductScriptableObjects;
struct ProductData;
}  // namespace core

namespace computer {

/// What a pack has cost lately, and what customers paid for it, as two lines that grow from left to right.
class Chart : public engine::Component {
public:
    /// Over the program that asks.
    void OpenChartUI(const core::ProductData& product, bool isBigBox);
    void CloseUI();

protected:
    void WhenCreated() override;

private:
    void UpdateTexts();
    /// `otherPrice` is where the other line ends.
    engine::Routine DrawLines(std::vector<float> prices, engine::Color color, float otherPrice);
    engine::Vec2 GetPoint(float price, std::size_t index) const;
    float ChartMaxValue() const { return chartCenterPrice * 1.75f; }

    engine::Ref<engine::PanelMotion> parent;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<engine::Element> chartArea, valuesArea, daysArea;
    engine::Ref<engine::SceneObject> lineRef, circleRef, labelRef;
    std::vector<engine::Ref<engine::SceneObject>> drawn;  // gone when the next chart is drawn
    float chartCenterPrice = 1;                           // in the middle of what is seen

    BOOST_DESCRIBE_CLASS(Chart, (engine::Component), (CloseUI), (),
                         (parent, closeButton, chartArea, valuesArea, daysArea, lineRef, circleRef, labelRef))
};

}  // namespace computer
