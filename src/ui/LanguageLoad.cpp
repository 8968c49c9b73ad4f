/*
 * Sets the language at the start and lets a dropdown change it. Both a first start and a pick from
 * the list go through Choose, which switches the texts and stores the code only when that worked.
 * The options stand in the order of Texts::Languages(), so an index in one is an index in the
 * other.
 */
#include "ui/LanguageLoad.h"

#include "engine/data/describe.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "engine/ui/Dropdown.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(LanguageLoad)

namespace {

constexpr const char* key = "PLAYER_LOCALE";

void Choose(const std::string& code) {
    // A refused code isn't stored, so after a first start with an unknown desktop language the
    // next start asks the desktop again.
    if (!Texts::SetLanguage(code)) return;
    KeyValues::SetText(key, code);
    KeyValues::Save();
}

}  // namespace

void LanguageLoad::SetLocale() {
    if (KeyValues::Has(key)) {
        Texts::SetLanguage(KeyValues::GetText(key));
        return;
    }
    const std::string desktop = Texts::DesktopLanguage();
    Choose(desktop.empty() ? "en" : desktop);
}

void LanguageLoad::WhenCreated() {
    Dropdown& list = Need<Dropdown>();
    const std::vector<std::string>& codes = Texts::Languages();
    std::vector<Phrase> names;
    for (const std::string& code : codes) names.emplace_back(Texts::LanguageName(code));
    list.SetOptions(std::move(names));
    list.SetQuietly(static_cast<int>(std::find(codes.begin(), codes.end(), Texts::Language()) - codes.begin()));
    list.onChange.Add(this, [](int index) { Choose(Texts::Languages()[static_cast<std::size_t>(index)]); });
}

}  // namespace ui
