#pragma once

#include "core/catalogue/WorkerData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// Somebody who could work in the shop, and what is known of them.
class WorkersUI_Template : public engine::Component {
public:
    engine::Ref<engine::Button> hireButton, dismissalButton;
    core::WorkerData* WorkerData = nullptr;

    void UpdateValues(core::WorkerData& worker);
    /// `mayWork`: there is a place for them; a cashier needs a till.
    void ShowState(bool unlocked, bool hired, bool mayWork);

private:
    engine::Ref<engine::UiImage> avatarImage;
    engine::Ref<engine::Label> nameText, workerTypeNameText, statusText, salaryText, levelText;
    engine::Ref<engine::SceneObject> levelInfo, status, work, requiredCashierText, firstDay;

    BOOST_DESCRIBE_CLASS(WorkersUI_Template, (engine::Component), (hireButton, dismissalButton), (),
                         (avatarImage, nameText, workerTypeNameText, statusText, salaryText, levelText, levelInfo,
                          status, work, requiredCashierText, firstDay))
};

/// A page of the staff program. Who is hired costs a day's salary at once; nobody gives anything back when they go.
class WorkersUIBase : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

protected:
    void WhenCreated() override;
    virtual bool IsHired(const core::WorkerData& worker) const = 0;
    virtual bool HasPlaceFor(const core::WorkerData&) const { return true; }
    virtual void Hire(core::WorkerData& worker) = 0;
    virtual void Dismiss(core::WorkerData& worker) = 0;

private:
    void UpdateUI();
    void HireButtonClick(core::WorkerData& worker);

    engine::Ref<engine::Template> workerTemplatePrefab;
    engine::Ref<engine::Transform> templateSpawnParent;
    engine::Ref<core::BaseWorkersScriptableObject> workers;
    std::vector<engine::Ref<WorkersUI_Template>> templates;

    BOOST_DESCRIBE_CLASS(WorkersUIBase, (ui::ComputerWindowTab), (), (),
                         (workerTemplatePrefab, templateSpawnParent, workers))
};

/// Each cashier has a till.
class CashierWorkersUI : public WorkersUIBase {
    bool IsHired(const core::WorkerData& worker) const override;
    bool HasPlaceFor(const core::WorkerData& worker) const override;
    void Hire(core::WorkerData& worker) override;
    void Dismiss(core::WorkerData& worker) override;

    BOOST_DESCRIBE_CLASS(CashierWorkersUI, (WorkersUIBase), (), (), ())
};

/// Shelf stockers, and those who work in the warehouse.
class StoreAndStorageWorkersUI : public WorkersUIBase {
    bool IsHired(const core::WorkerData& worker) const override;
    void Hire(core::WorkerData& worker) override;
    void Dismiss(core::WorkerData& worker) override;

    BOOST_DESCRIBE_CLASS(StoreAndStorageWorkersUI, (WorkersUIBase), (), (), ())
};

}  // namespace computer
