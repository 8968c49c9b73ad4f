#pragma once

#include "business/RentInvoicesManager.h"
#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Surface.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// A bill of the shop, as the bills program shows it.
class RentInvoiceContentTemplate : public engine::Component {
public:
    engine::Ref<engine::Button> payButton;

    void UpdateTemplate(const business::PaymentsData& bill);

private:
    engine::Ref<engine::Label> paymentName, paymentDescription, priceText, lastDayText;
    engine::Ref<engine::Surface> deadlineBg;

    BOOST_DESCRIBE_CLASS(RentInvoiceContentTemplate, (engine::Component), (payButton), (),
                         (paymentName, paymentDescription, priceText, lastDayText, deadlineBg))
};

/// The bills program: pays rent, invoices and salaries, one by one or all at once.
class InvoicesUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;
    int GetNotifiyCount() override;
    void PayAllInvoices();

private:
    void UpdateUI();

    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> templateSpawnParent;
    engine::Ref<engine::Label> totalPriceText;
    engine::Ref<engine::Button> payAllButton;
    std::vector<engine::Ref<RentInvoiceContentTemplate>> templates;

    BOOST_DESCRIBE_CLASS(InvoicesUI, (ui::ComputerWindowTab), (PayAllInvoices), (),
                         (templatePrefab, templateSpawnParent, totalPriceText, payAllButton))
};

}  // namespace computer
