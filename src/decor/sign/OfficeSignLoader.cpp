/*
 * Writes the shop's name on a label and shrinks the type when the name is too wide. The event
 * reaches it only while enabled, so WhenEnabled fetches the current name to make up for changes it
 * missed.
 */
#include "decor/sign/OfficeSignLoader.h"

#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/data/describe.h"
#include "engine/ui/Label.h"

namespace decor {

REGISTER_COMPONENT(OfficeSignLoader)

void OfficeSignLoader::WhenCreated() {
    LoadOfficeSignSettingsEvent.AddWhileEnabled(this, &OfficeSignLoader::UpdateTabelaSettings);
}

void OfficeSignLoader::WhenEnabled() {
    auto* shop = OfficeSignCustomizeController::Instance();
    UpdateTabelaSettings(shop ? shop->tabelaName : Need<engine::Label>().GetText());
}

void OfficeSignLoader::UpdateTabelaSettings(std::string tabelaName) {
    auto& label = Need<engine::Label>();
    label.SetText(std::move(tabelaName));
    // Back to full size before measuring, or a short name would stay as small as the long one
    // before it. A width of 2160 against 1080 then halves 170 to 85.
    label.SetFontSize(fontSize);
    if (const float width = label.PreferredWidth(); width > widest) label.SetFontSize(fontSize * widest / width);
}

}  // namespace decor
