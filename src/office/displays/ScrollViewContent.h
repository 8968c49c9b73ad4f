#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace office {

/// What an entry of a list says.
struct ScrollViewContentSetting {
    engine::Phrase PriceText;
    std::string IconSprite;  // as UiImage takes it
    engine::Phrase ItemNameText;
    std::vector<engine::Phrase> DecriptionsText;  // from above; labels without a text are hidden
};

struct ScrollViewContentButtons {
    int buttonID = 0;
    engine::Ref<engine::Button> button;
    BOOST_DESCRIBE_CLASS(ScrollViewContentButtons, (), (buttonID, button), (), ())
};

/// An entry. All but its buttons may be missing.
class ScrollViewContentTemplate : public engine::Component {
public:
    engine::Ref<engine::UiImage> iconImage;
    engine::Ref<engine::Label> priceText, nameText;
    std::vector<engine::Ref<engine::Label>> descriptions;
    std::vector<ScrollViewContentButtons> buttons;

    BOOST_DESCRIBE_CLASS(ScrollViewContentTemplate, (engine::Component), (),
                         (iconImage, priceText, nameText, descriptions, buttons), ())
};

/// Base of lists whose entries have a picture, a name, a price, some lines and buttons:
///
///     for (const House& house : houses) SpawnContentPrefabs(SettingOf(house));
///     void ButtonClick(int entry, int buttonID) override { Buy(houses[entry]); }
class ScrollViewContent : public engine::Component {
protected:
    void SpawnContentPrefabs(const ScrollViewContentSetting& setting);
    void UpdateTemplate(const ScrollViewContentSetting& setting, int templateIndex);
    virtual void ButtonClick(int templateIndex, int buttonID) = 0;

    std::vector<engine::Ref<ScrollViewContentTemplate>> templates;  // from above

private:
    engine::Ref<engine::Template> contentPrefab;
    engine::Ref<engine::Transform> contentTransform;

    BOOST_DESCRIBE_CLASS(ScrollViewContent, (engine::Component), (), (), (contentPrefab, contentTransform))
};

}  // namespace office
