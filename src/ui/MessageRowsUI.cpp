/*
 * Spreads the corner messages over a fixed set of rows, the child objects found when this is
 * enabled. Show picks a row, fills it and notes until when it stays; EachFrame closes those whose
 * time is up.
 */
#include "ui/MessageRowsUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/ui.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(MessageRowsUI)

void MessageRowsUI::WhenCreated() { MessageDisplayerUI::onLeftMessage.AddWhileEnabled(this, &MessageRowsUI::Show); }

void MessageRowsUI::WhenEnabled() {
    rows.clear();
    for (SceneObject* row : Object().ChildObjects()) rows.push_back({row});
    all.push_back(this);
}

void MessageRowsUI::WhenDisabled() { std::erase(all, this); }

void MessageRowsUI::Show(std::string text, Color color) {
    // Each enabled one hears the message, but only the last in the list answers, so it isn't shown
    // twice.
    if (all.back() != this) return;
    // The active flag is compared before the time: a hidden row wins over a shown one, and among
    // shown rows the one that would close first.
    const auto row = std::min_element(rows.begin(), rows.end(), [](const Row& a, const Row& b) {
        return std::pair(a.object->IsActive(), a.until) < std::pair(b.object->IsActive(), b.until);
    });
    if (row == rows.end()) return;
    constexpr float perLetter = 0.04f;  // seconds more to read a long one
    // In UTF-8 the bytes after the first of a letter look like 10xxxxxx and aren't counted. Fifty
    // letters add 2 seconds.
    const auto letters = std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
    SceneObject& message = *row->object;
    auto& title = message.GetTransform().FindDeep("Title")->Need<Label>();
    title.SetText(std::move(text));
    title.SetColor(color);
    message.GetTransform().SetAsLastSibling();
    message.SetActive(false);  // comes in anew
    message.Need<PanelMotion>().Open();
    row->until = Time::realNow + Theme::Number("motion.message.holdSeconds") + perLetter * float(letters);
    Sound::Play("ui/message");
}

void MessageRowsUI::EachFrame() {
    for (const Row& row : rows)
        if (auto& motion = row.object->Need<PanelMotion>(); motion.IsOpen() && Time::realNow > row.until)
            motion.Close();
}

}  // namespace ui
