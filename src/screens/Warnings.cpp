#include "screens/Warnings.h"

#include "business/RentInvoicesManager.h"
#include "core/catalogue/ProductData.h"
#include "core/record/ScriptableSaver.h"
#include "customers/staff/StockerBrain.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "world/day/WorldManager.h"

namespace screens {

using namespace engine;

REGISTER_COMPONENT(Warnings)

void Warnings::WhenCreated() {
    constexpr float untilAwake = 5;  // seconds
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, [this] { CallLater("TellMorning", untilAwake); });
    core::ScriptableSaver::OnMarketMoved.AddWhileEnabled(this, [this] { marketMoved = true; });
    const auto tell = [this](const char* entry, const char* icon) {
        return [this, entry, icon](const core::ProductData& product) {
            notices->AddNewNotification(Phrase::Entry(entry, {{"product", product.name}}), icon);
        };
    };
    customers::CustomerShop::SoldOut.AddWhileEnabled(this, tell("Notices/soldOut", "icon:cart"));
    customers::StoreWorkerBrain::WaitsForBoard.AddWhileEnabled(this, tell("Notices/noBoard", "icon:shelf"));
}

void Warnings::TellMorning() {
    using business::PaymentType;
    Money tonight;
    if (const auto* bills = business::RentInvoicesManager::Instance())
        for (const auto type : {PaymentType::Rent, PaymentType::Invoices, PaymentType::Worker})
            tonight += bills->GetOverduePrice(type);
    if (tonight > Money())
        notices->AddNewNotification(Phrase::Entry("Notices/billsDue", {{"sum", FormatMoney(tonight, "N0")}}),
                                    "icon:bill");
    if (std::exchange(marketMoved, false))
        notices->AddNewNotification(Phrase::Entry("Notices/marketMoved"), "icon:chart");
}

}  // namespace screens
