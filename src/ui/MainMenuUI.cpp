#include "ui/MainMenuUI.h"

#include "engine/app/Loop.h"
#include "engine/data/Scenes.h"
#include "engine/data/describe.h"
#include "ui/FerrowCursorControl.h"

namespace ui {

REGISTER_COMPONENT(MainMenuUI)

void MainMenuUI::WhenStarted() { FerrowCursorControl::SetCursorActive(true); }

void MainMenuUI::StartGame() {
    if (std::exchange(leaving, true)) return;
    engine::Scenes::LoadAsync("shop");
}

void MainMenuUI::QuitGame() { engine::Loop::End(); }

}  // namespace ui
