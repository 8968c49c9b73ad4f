#include "computer/programs/Chart.h"

#include "computer/ComputerUI.h"
#include "core/catalogue/ProductData.h"
#include "core/input/OpenScreens.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "world/day/WorldManager.h"

#include <numeric>

namespace computer {

using namespace engine;

REGISTER_COMPONENT(Chart)

namespace {

constexpr int valueCount = 7;           // on the upright axis
constexpr float pointsAcross = 12.05f;  // a little more than the longest history
constexpr int daysBetweenPrices = 3;

}  // namespace

void Chart::WhenCreated() { closeButton->onClick.Add(this, &Chart::CloseUI); }

void Chart::OpenChartUI(const core::ProductData& product, bool isBigBox) {
    const core::ProductSaveData* prices = product.productSaveData();
    if (!prices || prices->latestSalePricesList.empty()) return;
    const auto forPack = [pack = static_cast<float>(product.GetPackCount(isBigBox))](std::vector<float> list) {
        for (float& price : list) price *= pack;
        return list;
    };
    const std::vector<float> sale = forPack(prices->latestSalePricesList);
    chartCenterPrice = std::accumulate(sale.begin(), sale.end(), 0.0f) / static_cast<float>(sale.size());
    StopAllRoutines();
    for (const Ref<SceneObject>& one : std::exchange(drawn, {}))
        if (one) Destroy(one.Get());
    Object().SetActive(true);
    parent->Open();
    core::OpenScreens::Open(this, {.back = [this] { CloseUI(); }});
    Tween::Call(*this, 0.05f,
                [this, sale, buy = forPack(prices->latestBuyPricesList)] {  // once it is laid out
                    UpdateTexts();
                    StartRoutine(DrawLines(buy, Theme::GetColor("sky"), sale.back()));
                    StartRoutine(DrawLines(sale, Theme::GetColor("leaf"), buy.empty() ? 0 : buy.back()));
                })
        .InRealTime();
}

void Chart::CloseUI() {
    core::OpenScreens::Close(this);
    Object().SetActive(false);
}

void Chart::UpdateTexts() {
    const float band = chartArea->Size().y / valueCount;
    for (int i = 0; i < valueCount; ++i) {
        SceneObject& label = Instantiate(*labelRef, &valuesArea->GetTransform());
        label.SetActive(true);
        label.Need<Label>().SetText(FormatDollars(ChartMaxValue() / valueCount * static_cast<float>(i + 1)));
        label.Need<Element>().SetPosition({valuesArea->Size().x / 2, band * static_cast<float>(i)});
        drawn.emplace_back(&label);
    }
}

Vec2 Chart::GetPoint(float price, std::size_t index) const {
    const Vec2 size = chartArea->Size();
    return {size.x / pointsAcross * static_cast<float>(index), size.y * price / ChartMaxValue() - size.y / valueCount};
}

Routine Chart::DrawLines(std::vector<float> prices, Color color, float otherPrice) {
    const int count = static_cast<int>(prices.size());
    const bool few = count < 6;
    const float wait = few ? 0.05f : 0.01f, growing = few ? 0.1f : 0.05f;
    const int today = world::WorldManager::Today();
    const auto add = [this](SceneObject& pattern, Transform& under, Vec2 at) -> SceneObject& {
        SceneObject& one = Instantiate(pattern, &under);
        one.SetActive(true);
        one.Need<Element>().SetPosition(at);
        drawn.emplace_back(&one);
        return one;
    };
    Vec2 start = GetPoint(count > 0 ? prices[0] : 0, 0);
    for (int i = 0; i < count; ++i) {
        const Vec2 end = GetPoint(prices[static_cast<std::size_t>(i)], static_cast<std::size_t>(i));
        if (i > 0) {
            SceneObject& line = add(*lineRef, chartArea->GetTransform(), start);
            line.GetComponent<Graphic>()->SetColor(color);
            line.GetTransform().SetLocalRotation(
                AngleAxis(std::atan2(end.y - start.y, end.x - start.x) * 180 / pi, {0, 0, 1}));
            Element& element = line.Need<Element>();
            Tween::Count(element, 0.0f, glm::distance(start, end), growing, [&element](float width) {
                element.SetWidth(width);
            }).InRealTime();
        }
        start = end;
        co_await RealSeconds{wait};
        SceneObject& point = add(*circleRef, chartArea->GetTransform(), end);
        point.GetComponent<Graphic>()->SetColor(color);
        point.GetTransform().SetLocalScale(Vec3(0));
        Tween::Scale(point.GetTransform(), 1, 0.25f).SetEase(Ease::OutBack).InRealTime();
        SceneObject& day = add(*labelRef, daysArea->GetTransform(), {end.x, daysArea->Size().y / 2});
        const int shown = daysBetweenPrices * (today / daysBetweenPrices - count + i + 1);
        day.Need<Label>().SetText({"{day} " + std::to_string(shown), {{"day", Phrase::Entry("DailyReportTable/Day")}}});
        if (i + 1 < count) continue;
        Label& price = *point.GetComponentInChildren<Label>(true);
        price.SetText(FormatDollars(prices[static_cast<std::size_t>(i)]));
        price.Object().SetActive(true);
        // Above its dot, unless that of the other line lies there.
        constexpr float room = 60, below = -52;
        const float above = GetPoint(otherPrice, 0).y - end.y;
        if (above > 0 && above < room) price.Need<Element>().SetPosition({0, below});
    }
}

}  // namespace computer
