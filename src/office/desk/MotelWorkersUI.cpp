#include "office/desk/MotelWorkersUI.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/text/Format.h"
#include "ui/MessageDisplayerUI.h"

#include <algorithm>

namespace office {

using namespace engine;

REGISTER_COMPONENT(MotelWorkersUI)
REGISTER_COMPONENT(OfficeStaff)

void MotelWorkersUI::WhenCreated() {
    for (const MotelWorkerRow& row : rows) {
        row.hireButton->onClick.Add(this, [this, &row] {
            if (!TryToHireWorker(row)) ui::MessageDisplayerUI::ShowNotEnoughMoney();
        });
        row.dismissButton->onClick.Add(this, [this, type = row.type] {
            OnWorkerDismiss.Raise(type);
            RefreshUI();
        });
    }
}

bool MotelWorkersUI::TryToHireWorker(const MotelWorkerRow& row) {
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(row.price), true)) return false;
    OnWorkerHire.Raise(row.type);
    RefreshUI();
    return true;
}

void MotelWorkersUI::RefreshUI() {
    for (const MotelWorkerRow& row : rows) {
        const bool isHired = OfficeStaff::Instance() && OfficeStaff::Instance()->IsHired(row.type);
        row.hireButton->Object().SetActive(!isHired);
        row.dismissButton->Object().SetActive(isHired);
        row.priceText->SetText(isHired ? "" : FormatDollars(row.price));  // or it would seem to be that of letting go
    }
}

void OfficeStaff::WhenCreated() {
    Singleton::WhenCreated();
    MotelWorkersUI::OnWorkerHire.AddWhileEnabled(this, [this](WorkerType type) { Hire(type, true); });
    MotelWorkersUI::OnWorkerDismiss.AddWhileEnabled(this, [this](WorkerType type) { Hire(type, false); });
}

bool OfficeStaff::IsHired(WorkerType type) const {
    return std::ranges::find(hired, static_cast<int>(type)) != hired.end();
}

void OfficeStaff::Hire(WorkerType type, bool hire) {
    std::erase(hired, static_cast<int>(type));
    if (hire) hired.push_back(static_cast<int>(type));
    Show();
}

void OfficeStaff::LoadMembers(const SaveList& members) {
    members.Read(hired);
    Show();
}

void OfficeStaff::Show() {
    for (std::size_t i = 0; i < people.size(); ++i) people[i]->SetActive(IsHired(static_cast<WorkerType>(i)));
}

}  // namespace office
