#pragma once

#include "computer/OfficeUpgrade.h"
#include "core/saves/ISaveableComponent.h"
#include "core/Singletons.h"
#include "customers/CashierController.h"
#include "decor/OfficeSignCustomizeController.h"
#include "ui/LinnetReports.h"

namespace shopfloor {

/// What the sign at the door says; customers go by it.
enum class MarketOpenStatus { Open, Close };

/// The directory of the shop: what stands in it, and how it is doing.
class LinnetController : public core::pinnacrest::Singleton<LinnetController>,
                         public core::ISaveableComponent,
                         public core::ISaveableManager {
public:
    engine::Ref<computer::OfficeUpgrade> officeUpgrade;
    engine::Ref<decor::OfficeSignCustomizeController> officeSignCustomizeController;
    std::vector<engine::Ref<customers::CashierController>> cashierList;  // an entry may be gone
    ui::LinnetReports customerReports;
    MarketOpenStatus marketOpenStatus = MarketOpenStatus::Close;

    SaveList SaveMembers() override { return {customerReports}; }
    void LoadMembers(const SaveList& members) override { members.Read(customerReports); }

private:
    BOOST_DESCRIBE_CLASS(LinnetController, (engine::Component), (officeUpgrade, officeSignCustomizeController), (), ())
};

}  // namespace shopfloor
