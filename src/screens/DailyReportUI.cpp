#include "screens/DailyReportUI.h"

#include "business/Night.h"
#include "business/RentInvoicesManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "customers/visit/CustomerShop.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "engine/ui/Interface.h"
#include "screens/tutorial/TutorialController.h"
#include "services/ads/AdsInitializer.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/FadeScreenUI.h"
#include "ui/PoppupManager.h"
#include "world/day/WorldManager.h"
#include "world/home/CharacterSleepHandler.h"
#include "world/sound/AudioManager.h"

namespace screens {

using namespace engine;
using business::PaymentType;
using business::RentInvoicesManager;
using core::PlayerDatabase;
using world::WorldManager;

REGISTER_COMPONENT(DailyReportTemplate)
REGISTER_COMPONENT(DailyReportUI)

namespace {

constexpr int reportLine = 5;  // of the numbered sounds
constexpr int xpForProduct = customers::CustomerShop::SKILLPOINT_COUNT_EVERT_PRODUCT, xpForUnhappyCustomer = -1;

std::string Signed(int value, const std::string& unit = "") {
    const std::string sign = value < 0 ? "-" : value > 0 ? "+" : "";
    return sign + unit + FormatNumber(std::abs(static_cast<double>(value)), "N0");
}

}  // namespace

// A line

void DailyReportTemplate::Write(Label& text, int value, const std::string& words, const char* gain) {
    text.SetText(words);
    text.SetColor(Theme::GetColor(value < 0 ? "meaning.night.loss" : value > 0 ? gain : "cream"));
}

void DailyReportTemplate::ShowXp(int xp) {
    if (xpValueText) Write(*xpValueText, xp, Signed(xp) + " XP", "meaning.night.experience");
}

void DailyReportTemplate::ShowCount(int xp, int count) {
    ShowXp(xp);
    Write(*pointValueText, count, FormatNumber(count), "meaning.night.gain");
}

void DailyReportTemplate::ShowMoney(int dollars) {
    Write(*pointValueText, dollars, Signed(dollars, "$"), "meaning.night.gain");
}

// The button that opens the report

void DailyReportUI::WhenCreated() {
    world::SleepingBag::OnBedtime.AddWhileEnabled(this, &DailyReportUI::NextDayButtonClick);
    Singleton::WhenCreated();
    openDailyReportButton->onClick.Add(this, &DailyReportUI::NextDayButtonClick);
    startNextDayButton->onClick.Add(this, &DailyReportUI::StartNextDayButtonClick);
}

void DailyReportUI::EachFrame() {
    constexpr double moment = 0.4;  // seconds; Enter may have been pressed twice on the screen that was there before
    ShowOpenButton();
    const bool canRead = openDailyReportButton->Object().IsActive() && Time::realNow > shownSince + moment;
    if (canRead && readInput->WasStarted()) NextDayButtonClick();
}

void DailyReportUI::ShowOpenButton() {
    const auto* clock = WorldManager::Instance();
    const auto* modes = core::InputManager::Instance();
    const bool show = clock && clock->dayStatus == WorldManager::DayStatus::DayEnd && modes &&
                      modes->CurrentPlayerActionType == core::PlayerActionType::Normal && !modes->GamePaused &&
                      !IsOpen() && !core::OpenScreens::Any();
    if (openDailyReportButton->Object().IsActive() == show) return;
    openDailyReportButton->Object().SetActive(show);
    shownSince = Time::realNow;
    Transform& swelling = openDailyReportButton->GetTransform();
    Tweens::Stop(swelling);
    swelling.SetLocalScale(Vec3(1));
    if (show) Tween::Scale(swelling, {1.06f, 1.06f, 1}, 0.6f).SetLoops(-1, TweenLoop::BackAndForth).InRealTime();
}

void DailyReportUI::NextDayButtonClick() {
    const auto* clock = WorldManager::Instance();
    if (!clock || clock->dayStatus != WorldManager::DayStatus::DayEnd || IsOpen() ||
        core::InputManager::Instance()->GamePaused)
        return;
    const auto& customers = shopfloor::LinnetController::Instance()->customerShopSpawner;
    if (!customers || !customers->HasAnyCustomersInTheShop()) return OpenReportUI();
    ui::PoppupManager::OpenPopup(Texts::Get("General4/Question_HasCustomerInShop"), "", "", "", true)
        ->OnClickYesButton([this] { OpenReportUI(); });
}

// The report

void DailyReportUI::OpenReportUI() {
    business::Night::OnDailyReportOpen.Raise();
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::DailyReportOpened);
    UpdateUI();
    core::OpenScreens::Open(this, {.hud = core::Hud::None, .back = [] {}});
    revealing.Stop();
    revealing = StartRoutine(Reveal());
}

void DailyReportUI::UpdateUI() {
    const business::LinnetReports& day = shopfloor::LinnetController::Instance()->customerReports;
    const PlayerDatabase& player = *PlayerDatabase::Instance();
    const RentInvoicesManager& bills = *RentInvoicesManager::Instance();
    Money balance = player.money;  // as it will be once the night has taken what is due
    int lateRent = 0, lateInvoices = 0, lateSalaries = 0;
    for (const business::PaymentsData& bill : bills.paymentsDataHolder.payments) {
        const Money price = bills.GetOverduePrice(bill.paymentType);
        int& late = bill.paymentType == PaymentType::Rent     ? lateRent
                    : bill.paymentType == PaymentType::Worker ? lateSalaries
                                                              : lateInvoices;
        late += static_cast<int>(price.ToDouble());
        balance -= price;
    }

    const int soldXp = xpForProduct * day.numberOfProductsSold_Day;
    const int notFoundXp = xpForUnhappyCustomer * day.cantFindProductCustomerCount;
    const int expensiveXp = xpForUnhappyCustomer * day.findsProductExpensiveCustomerCount;
    totalCustomersTemplate->ShowCount(soldXp + notFoundXp + expensiveXp, day.totalCustomerCount);
    satisfiedCustomersTemplate->ShowCount(soldXp, day.satisfiedCustomer);
    cantFindProductCustomersTemplate->ShowCount(notFoundXp, day.cantFindProductCustomerCount);
    findProductExpensiveCustomerTemplate->ShowCount(expensiveXp, day.findsProductExpensiveCustomerCount);

    totalEarnedXPTemplate->ShowXp(day.totalEarnedXpDay);
    const Phrase level = Phrase::Entry("LinnetGeneralTable/Level");
    shopLevelText->SetText({"{level} " + std::to_string(player.level), {{"level", level}}});
    nextLevelText->SetText({"{level} " + std::to_string(player.level + 1), {{"level", level}}});
    levelPointsText->SetText(std::to_string(player.skillPoint) + " / " + std::to_string(player.nextLevelSkillPoint) +
                             " XP");

    totalSaledPriceTemplate->ShowMoney(day.totalSalesPrice);
    totalSupplyExpensesTemplate->ShowMoney(day.supplyExpenses);
    rentTemplate->ShowMoney(-bills.TotalPaidRentPrice_InDay);
    lateRentTemplate->ShowMoney(-lateRent);
    invoiceTemplate->ShowMoney(-bills.TotalPaidInvoicesPrice_InDay);
    lateInvoiceTemplate->ShowMoney(-lateInvoices);
    workersSalaryTemplate->ShowMoney(-bills.TotalPaidWorkerInvoicePrice_InDay);
    lateWorkerTemplate->ShowMoney(-lateSalaries);
    const int paid = bills.TotalPaidRentPrice_InDay + bills.TotalPaidInvoicesPrice_InDay +
                     bills.TotalPaidWorkerInvoicePrice_InDay + lateRent + lateInvoices + lateSalaries;
    totalPriceTemplate->ShowMoney(day.totalSalesPrice + day.supplyExpenses - paid);
    newBalanceText->SetText(FormatMoney(balance));
    newBalanceText->SetColor(Theme::GetColor(balance < Money(0) ? "meaning.night.loss" : "meaning.night.gain"));

    const int today = WorldManager::Instance()->totalDays;
    titleText->SetText(Phrase::Entry("DailyReportTable/title", {{"day", std::to_string(today)}}));
    startNextDayButton->SetText(Phrase::Entry("DailyReportTable/nextDay", {{"day", std::to_string(today + 1)}}));
}

Routine DailyReportUI::Reveal() {
    for (const Step& step : steps) step.part->SetActive(false);
    report->SetActive(true);
    co_await RealSeconds{0.45f};
    const PlayerDatabase& player = *PlayerDatabase::Instance();
    const float way = Clamp01(static_cast<float>(player.skillPoint) / static_cast<float>(player.nextLevelSkillPoint));
    levelCar->GetTransform().SetLocalScale({Interface::RightToLeft() ? -1 : 1, 1, 1});  // it looks where it drives
    for (const Step& step : steps) {
        step.part->SetActive(true);
        if (step.sound) world::AudioManager::PlayEffect2D(reportLine);
        if (levelRoad->Object().IsActiveInTree() && levelRoad->Size().x < 1) {
            const float length = levelRoad->Object().Parent()->Need<Element>().Size().x;
            const float start = levelCar->Size().x + 8;
            Tween::Count(*this, start, std::max(start, length * way), 0.7f,
                         [this](float width) {
                             levelRoad->SetWidth(width);
                             levelCar->SetPosition({width - levelCar->Size().x - 4, 0});
                         })
                .SetEase(Ease::OutCubic)
                .InRealTime();
        }
        co_await RealSeconds{step.wait};
    }
}

// The next day

void DailyReportUI::StartNextDayButtonClick() {
    if (std::exchange(startingNextDay, true)) return;
    services::AdsInitializer::TryShowInterstitial([this] { StartNextDayAfterAds(); });
}

void DailyReportUI::StartNextDayAfterAds() {
    revealing.Stop();
    business::Night::Pass();
    if (auto* cover = ui::FadeScreenUI::Instance()) cover->Fade(true, 0, 3);
    StartRoutine(WakeUp());
}

Routine DailyReportUI::WakeUp() {
    co_await RealSeconds{1};
    report->SetActive(false);
    levelRoad->SetWidth(0);
    core::OpenScreens::Close(this);
    if (auto* cover = ui::FadeScreenUI::Instance()) cover->Fade(false, 0, 1);
    business::Night::WakeUp();
    startingNextDay = false;
}

}  // namespace screens
