#pragma once

#include "engine/data/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"

namespace office {

struct HouseAdvert;

/// A house in a list.
class HomeAdvertsEmptySlot : public engine::Component {
public:
    void Show(const HouseAdvert& house);

    engine::Ref<engine::SceneObject> button;

private:
    engine::Ref<engine::UiImage> houseImage;
    engine::Ref<engine::Label> houseNoText, advertTitleText, statusText, priceText;

    BOOST_DESCRIBE_CLASS(HomeAdvertsEmptySlot, (engine::Component), (), (),
                         (button, houseImage, houseNoText, advertTitleText, statusText, priceText))
};

/// Houses that are offered, or only those of the player. A click opens the details.
class HouseListUI : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    bool onlyBought = false;
    engine::Ref<engine::Template> contentTemplatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> noHaveHouseInRenText;

    BOOST_DESCRIBE_CLASS(HouseListUI, (engine::Component), (), (),
                         (onlyBought, contentTemplatePrefab, content, noHaveHouseInRenText))
};

/// All that is told of one house.
class AIHouseSellHouseInfoUI : public engine::Component {
public:
    void OpenUI(int houseNo);

private:
    engine::Ref<engine::UiImage> mainPhoto;
    engine::Ref<engine::Label> priceText, headText, noteText;
    engine::Ref<engine::Transform> facts;  // its children have a "Word" and a "Value"

    BOOST_DESCRIBE_CLASS(AIHouseSellHouseInfoUI, (engine::Component), (), (),
                         (mainPhoto, priceText, headText, noteText, facts))
};

}  // namespace office
