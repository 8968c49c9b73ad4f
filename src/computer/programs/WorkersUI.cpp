#include "computer/programs/WorkersUI.h"

#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "customers/staff/WorkersManager.h"
#include "customers/staff/salaries.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"

namespace computer {

using namespace engine;
using core::WorkerType;
using customers::CashierController;
using customers::WorkersManager;

REGISTER_COMPONENT(WorkersUI_Template)
REGISTER_COMPONENT(CashierWorkersUI)
REGISTER_COMPONENT(StoreAndStorageWorkersUI)

void WorkersUI_Template::UpdateValues(core::WorkerData& worker) {
    WorkerData = &worker;
    avatarImage->SetPicture(worker.avatar);
    nameText->SetText(worker.name);
    workerTypeNameText->SetEntry(worker.workerType == WorkerType::CashierWorker   ? "General2/Cashier"
                                 : worker.workerType == WorkerType::StorageWorker ? "General2/StorageWorker"
                                                                                  : "General7/Store Employee");
    levelText->SetText(
        {"{level} " + std::to_string(worker.unlockLevel), {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
}

void WorkersUI_Template::ShowState(bool unlocked, bool hired, bool mayWork) {
    salaryText->SetText(FormatDollars(customers::GetSalary(*WorkerData)));
    levelInfo->SetActive(!unlocked);
    avatarImage->SetColor(Color{1, 1, 1, unlocked ? 1 : 0.35f});
    status->SetActive(unlocked);
    statusText->SetEntry(hired ? "General2/ACTIVE" : "General2/PASSIVE");
    status->GetComponent<Graphic>()->SetColor(Theme::GetColor(hired ? "leaf" : "inkSoft"));
    work->SetActive(unlocked);
    hireButton->Object().SetActive(!hired);
    hireButton->SetInteractable(mayWork);
    dismissalButton->Object().SetActive(hired);
    requiredCashierText->SetActive(unlocked && !hired && !mayWork);
    firstDay->SetActive(unlocked && !hired && mayWork);
}

void WorkersUIBase::WhenCreated() { core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &WorkersUIBase::UpdateUI); }

void WorkersUIBase::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    if (templates.empty())
        for (const auto& asset : workers->allWorkerDataList) {
            core::WorkerData& worker = asset->workerData;
            auto& row = Instantiate(*workerTemplatePrefab, &*templateSpawnParent).Need<WorkersUI_Template>();
            row.UpdateValues(worker);
            row.hireButton->onClick.Add(this, [this, &worker] { HireButtonClick(worker); });
            row.dismissalButton->onClick.Add(this, [this, &worker] {
                Dismiss(worker);
                UpdateUI();
            });
            templates.emplace_back(&row);
        }
    UpdateUI();
}

void WorkersUIBase::UpdateUI() {
    const int level = core::PlayerDatabase::Instance()->level;
    for (const Ref<WorkersUI_Template>& row : templates) {
        const core::WorkerData& worker = *row->WorkerData;
        row->ShowState(level >= worker.unlockLevel, IsHired(worker), HasPlaceFor(worker));
    }
}

void WorkersUIBase::HireButtonClick(core::WorkerData& worker) {
    if (IsHired(worker) || !HasPlaceFor(worker)) return;
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(customers::GetSalary(worker)), true))
        return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    Hire(worker);
    UpdateUI();
}

// Cashiers

namespace {
/// The till where this cashier works, or with an empty id, one without a cashier. Null when there is none.
CashierController* FindTill(std::string_view specialId) {
    for (const Ref<CashierController>& till : shopfloor::LinnetController::Instance()->cashierList)
        if (till && till->workerScriptableObjectSpecialId == specialId) return till;
    return nullptr;
}
}  // namespace

bool CashierWorkersUI::IsHired(const core::WorkerData& worker) const { return FindTill(worker.specialId); }
bool CashierWorkersUI::HasPlaceFor(const core::WorkerData&) const { return FindTill(""); }
void CashierWorkersUI::Hire(core::WorkerData& worker) { FindTill("")->SpawnCashierAiOnBuy(worker); }
void CashierWorkersUI::Dismiss(core::WorkerData& worker) {
    if (CashierController* till = FindTill(worker.specialId)) till->DismissalWorker();
}

// All others

bool StoreAndStorageWorkersUI::IsHired(const core::WorkerData& worker) const {
    return WorkersManager::Instance()->workersSaveDataHolder.HasWorker(worker.specialId);
}
void StoreAndStorageWorkersUI::Hire(core::WorkerData& worker) { WorkersManager::Instance()->HireWorker(worker); }
void StoreAndStorageWorkersUI::Dismiss(core::WorkerData& worker) {
    WorkersManager::Instance()->DismissalWorker(worker);
}

}  // namespace computer
