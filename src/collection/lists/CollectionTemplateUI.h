#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/RarityTag.h"
#include "engine/ui/Surface.h"
#include "engine/ui/UiImage.h"

namespace collection {

struct CollectionSaveDataBase;

/// A car of the collection in a list, with all that counts in a race.
class CollectionTemplateUI : public engine::Component {
public:
    engine::Ref<core::ProductScriptableObjects> ProductScriptableObjects;  // the car
    engine::Ref<engine::Button> selectButton;

    /// `opponentRace`: how fast a rival's car is stays a secret.
    void Setup(core::ProductScriptableObjects& car, bool opponentRace = false);
    void ActiveDisablePickedGameobject(bool active) { pickedBG->SetActive(active); }
    /// The player has looked at it.
    void ClearNew();

    CollectionSaveDataBase& Record() const;
    float Price() const;  // dollars on the market, today

protected:
    /// `share` of what they are.
    void ShowFigures(float share = 1, bool opponentRace = false);

    engine::Ref<engine::RarityTag> qualityIcon;

private:
    struct Figure {
        engine::Ref<engine::Label> value;
        engine::Ref<engine::UiImage> bar;
        void Show(float of100, bool secret = false);
        BOOST_DESCRIBE_CLASS(Figure, (), (value, bar), (), ())
    };

    Figure speed, handling, durability;
    engine::Ref<engine::Label> collectionNameText;
    // Where there is room for them.
    engine::Ref<engine::Label> quantityText, carValueText;
    engine::Ref<engine::SceneObject> newNotificationIconTransform, pickedBG;
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Surface> bg;                            // of the icon
    std::vector<engine::Ref<engine::SceneObject>> skillStarts;  // as many as skill cards that it takes along

    BOOST_DESCRIBE_CLASS(CollectionTemplateUI, (engine::Component), (selectButton), (qualityIcon),
                         (speed, handling, durability, newNotificationIconTransform, pickedBG, collectionNameText,
                          quantityText, carValueText, bg, icon, skillStarts))
};

}  // namespace collection
