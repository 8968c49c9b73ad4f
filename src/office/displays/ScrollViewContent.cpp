/*
 * Fills a list with entries made from one template and writes their texts and pictures. Each entry
 * is known by its position in templates, which its buttons pass to ButtonClick and UpdateTemplate
 * takes to rewrite it.
 */
#include "office/displays/ScrollViewContent.h"

#include "engine/data/describe.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(ScrollViewContentTemplate)

void ScrollViewContent::SpawnContentPrefabs(const ScrollViewContentSetting& setting) {
    auto& entry = Instantiate(*contentPrefab, contentTransform).Need<ScrollViewContentTemplate>();
    // Taken before the entry is added, so the first gets 0. The buttons keep this number, so
    // entries mustn't be reordered later.
    const int index = static_cast<int>(templates.size());
    templates.emplace_back(&entry);
    for (const ScrollViewContentButtons& one : entry.buttons)
        one.button->onClick.Add(this, [this, index, id = one.buttonID] { ButtonClick(index, id); });
    UpdateTemplate(setting, index);
}

void ScrollViewContent::UpdateTemplate(const ScrollViewContentSetting& setting, int templateIndex) {
    const ScrollViewContentTemplate& entry = *templates.at(static_cast<std::size_t>(templateIndex));
    const auto write = [](Label* label, const Phrase& text) {
        if (!label) return;
        label->SetText(text);
        label->Object().SetActive(!text.IsEmpty());
    };
    if (entry.iconImage) entry.iconImage->SetPicture(setting.IconSprite);
    write(entry.nameText, setting.ItemNameText);
    write(entry.priceText, setting.PriceText);
    // With three labels and two texts the third label is emptied and hidden; texts beyond the last
    // label are dropped.
    for (std::size_t i = 0; i < entry.descriptions.size(); ++i)
        write(entry.descriptions[i], i < setting.DecriptionsText.size() ? setting.DecriptionsText[i] : Phrase());
}

}  // namespace office
