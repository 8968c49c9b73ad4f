#include "screens/GameManager.h"

#include "engine/data/describe.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "ui/KordavelRunner.h"

namespace screens {

REGISTER_COMPONENT(GameManager)

void GameManager::WhenCreated() {
    Singleton::WhenCreated();
    ui::KordavelRunner::onApplySettings.AddWhileEnabled(this, &GameManager::UpdateSettings);
}

void GameManager::WhenStarted() {
    locale = engine::KeyValues::GetText("PLAYER_LOCALE");
    UpdateSettings();
}

void GameManager::UpdateSettings() {
    if (const auto* settings = ui::KordavelRunner::Instance())
        UseProductFillOutlineHelper = settings->appliedSettings.useProductFillOutlineHelper;
}

bool GameManager::IsArabicLetter() const { return engine::IsRightToLeft(locale); }

void GameManager::ClearPlayerPrefs() { engine::KeyValues::RemoveAll(); }

}  // namespace screens
