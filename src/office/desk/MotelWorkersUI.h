#pragma once

#include "core/Singletons.h"
#include "core/catalogue/WorkerData.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/ComputerWindowTab.h"

namespace office {

using core::WorkerType;

/// Somebody who can be hired for the office.
struct MotelWorkerRow {
    WorkerType type = WorkerType::CashierWorker;
    int price = 0;
    engine::Ref<engine::Button> hireButton, dismissButton;
    engine::Ref<engine::Label> priceText;

    BOOST_DESCRIBE_CLASS(MotelWorkerRow, (), (type, price, hireButton, dismissButton, priceText), (), ())
};

/// Where players hire a guard, a receptionist and a cleaner for the office, and let them go again.
class MotelWorkersUI : public ui::ComputerWindowTab {
public:
    static inline engine::Event<WorkerType> OnWorkerHire, OnWorkerDismiss;

protected:
    void WhenCreated() override;
    void WhenEnabled() override { RefreshUI(); }

private:
    bool TryToHireWorker(const MotelWorkerRow& row);
    void RefreshUI();

    std::vector<MotelWorkerRow> rows;

    BOOST_DESCRIBE_CLASS(MotelWorkersUI, (ui::ComputerWindowTab), (), (), (rows))
};

/// Those who work in the office; each is there as long as they are hired.
class OfficeStaff : public core::pinnacrest::Singleton<OfficeStaff>, public core::ISaveableComponent {
public:
    bool IsHired(WorkerType type) const;

    SaveList SaveMembers() override { return {hired}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    void Hire(WorkerType type, bool hire);
    void Show();

    std::vector<engine::Ref<engine::SceneObject>> people;  // by their type

    std::vector<int> hired;

    BOOST_DESCRIBE_CLASS(OfficeStaff, (engine::Component), (), (), (people))
};

}  // namespace office
