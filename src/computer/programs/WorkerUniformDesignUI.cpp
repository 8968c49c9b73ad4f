#include "computer/programs/WorkerUniformDesignUI.h"

#include "customers/staff/WorkersManager.h"
#include "engine/data/describe.h"

namespace computer {

using namespace engine;
using customers::WorkersManager;

REGISTER_COMPONENT(WorkerUniformSlot)
REGISTER_COMPONENT(WorkerUniformDesignUI)

customers::Uniform& WorkerUniformSlot::Uniform() const { return WorkersManager::Instance()->UniformOf(work, isMan); }

void WorkerUniformDesignUI::WhenCreated() {
    for (const auto& slot : slots) slot->button->onClick.Add(this, [this, &slot = *slot] { Select(slot); });
    AddColors(*shirts, &customers::Uniform::shirt);
    AddColors(*aprons, &customers::Uniform::apron);
}

void WorkerUniformDesignUI::AddColors(Transform& list, std::string customers::Uniform::*part) {
    // The first is what they wear without a choice.
    for (const char* color : {"", "milk", "sun", "tangerine", "tomato", "rose", "grape", "sky", "teal", "leaf"}) {
        auto& button = Instantiate(*swatch, &list).Need<Button>();
        if (*color) button.SetLacquer(color);
        button.onClick.Add(this, [this, part, color] {
            selected->Uniform().*part = color;
            WorkersManager::OnWorkerUniformCustomize.Raise();
            UpdateUI();
        });
        swatches.push_back({&button, part, color});
    }
}

void WorkerUniformDesignUI::OpenUI() {
    ComputerWindowTab::OpenUI();
    Select(*slots.front());
}

void WorkerUniformDesignUI::Select(WorkerUniformSlot& slot) {
    selected = &slot;
    UpdateUI();
}

void WorkerUniformDesignUI::UpdateUI() {
    for (const auto& slot : slots) {
        const customers::Uniform& uniform = slot->Uniform();
        slot->chosen->SetActive(slot == selected);
        slot->portrait->SetPicture(slot->person + "/" + uniform.shirt + "/" + uniform.apron);
    }
    for (const Swatch& one : swatches)
        one.button->SetIcon(selected->Uniform().*one.part == one.color ? "check" : one.color.empty() ? "back" : "");
}

}  // namespace computer
