#pragma once

#include "core/Singletons.h"
#include "core/input/InputManager.h"
#include "engine/input/InputAction.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"

namespace screens {

/// A line of the report.
class DailyReportTemplate : public engine::Component {
public:
    void ShowCount(int xp, int count);
    void ShowMoney(int dollars);
    void ShowXp(int xp);

private:
    void Write(engine::Label& text, int value, const std::string& words, const char* gain);

    engine::Ref<engine::Label> xpValueText, pointValueText;  // either may be missing

    BOOST_DESCRIBE_CLASS(DailyReportTemplate, (engine::Component), (), (), (xpValueText, pointValueText))
};

/// The evening: what the day brought, line by line, and the button that begins the next one. Nothing else does. What
/// the night changes stands in business/Night.h.
class DailyReportUI : public core::pinnacrest::Singleton<DailyReportUI> {
public:
    /// Opens the report once the day is over; asks first when there are customers left.
    void NextDayButtonClick();
    void OpenReportUI();
    void StartNextDayButtonClick();
    bool IsOpen() const { return report->IsActive(); }

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    /// A part that appears, and the pause after it.
    struct Step {
        engine::Ref<engine::SceneObject> part;
        float wait = 0.15f;  // seconds
        bool sound = true;
        BOOST_DESCRIBE_CLASS(Step, (), (part, wait, sound), (), ())
    };

    void ShowOpenButton();
    void UpdateUI();
    engine::Routine Reveal();
    void StartNextDayAfterAds();
    engine::Routine WakeUp();

    engine::Ref<engine::Button> openDailyReportButton, startNextDayButton;
    engine::Ref<engine::InputAction> readInput;  // does what the first one does, without a pointer
    engine::Ref<engine::SceneObject> report;
    std::vector<Step> steps;
    engine::Ref<DailyReportTemplate> totalCustomersTemplate, satisfiedCustomersTemplate,
        cantFindProductCustomersTemplate, findProductExpensiveCustomerTemplate, totalEarnedXPTemplate,
        totalSaledPriceTemplate, totalSupplyExpensesTemplate, rentTemplate, lateRentTemplate, invoiceTemplate,
        lateInvoiceTemplate, workersSalaryTemplate, lateWorkerTemplate, totalPriceTemplate;
    engine::Ref<engine::Label> titleText, shopLevelText, nextLevelText, levelPointsText, newBalanceText;
    engine::Ref<engine::Element> levelRoad, levelCar;  // the car drives along the road towards the next level
    engine::RoutineRef revealing;
    double shownSince = 0;  // real time: the button
    bool startingNextDay = false;

    BOOST_DESCRIBE_CLASS(DailyReportUI, (engine::Component), (NextDayButtonClick, StartNextDayButtonClick), (),
                         (openDailyReportButton, startNextDayButton, readInput, report, steps, totalCustomersTemplate,
                          satisfiedCustomersTemplate, cantFindProductCustomersTemplate,
                          findProductExpensiveCustomerTemplate, totalEarnedXPTemplate, totalSaledPriceTemplate,
                          totalSupplyExpensesTemplate, rentTemplate, lateRentTemplate, invoiceTemplate,
                          lateInvoiceTemplate, workersSalaryTemplate, lateWorkerTemplate, totalPriceTemplate, titleText,
                          shopLevelText, nextLevelText, levelPointsText, newBalanceText, levelRoad, levelCar))
};

}  // namespace screens
