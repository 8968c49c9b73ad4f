#include "services/ads/OpenableBoxCountInfoUI.h"

#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"

namespace services {

using core::PlayerDatabase;

REGISTER_COMPONENT(OpenableBoxCountInfoUI)

void OpenableBoxCountInfoUI::WhenCreated() {
    // Also while it is hidden: the next day or another game may bring the limit back.
    PlayerDatabase::OpenableBoxCountChanged.Add(this, &OpenableBoxCountInfoUI::UpdateUI);
    core::EventManager::OnPlayerDatabaseLoad.Add(this, &OpenableBoxCountInfoUI::UpdateUI);
    UpdateUI();
}

void OpenableBoxCountInfoUI::UpdateUI() {
    const PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record) return;
    countText->SetText(std::to_string(record->GetOpenableBoxCount()));
    Object().SetActive(!record->UnlimitedOpenableBoxCount());
}

}  // namespace services
