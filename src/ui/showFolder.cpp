/*
 * Tries to open a folder on the desktop and, when that fails, shows the player a message with its
 * path instead.
 */
#include "ui/showFolder.h"

#include "engine/net/Desktop.h"
#include "engine/text/Texts.h"
#include "ui/MessageDisplayerUI.h"

namespace ui {

void ShowFolder(const std::filesystem::path& folder) {
    if (engine::OpenFolder(folder)) return;
    MessageDisplayerUI::ShowMessage_Center(engine::Texts::Get("Pause", "savedIn", {{"folder", folder.string()}}), false,
                                           MessageDisplayerColorType::Green, false);
}

}  // namespace ui
