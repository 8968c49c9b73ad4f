#pragma once

#include "collection/CarFigures.h"
#include "engine/graphics/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace collection {
struct CollectionSaveDataBase;
}

namespace computer {

/// A car on the ring of the collection: on its card with its price below, or the shadow of one that the player doesn't
/// own yet. It lights up under the pointer.
class ToyCarSelectable : public engine::Component, public engine::PointerTarget {
public:
    engine::Ref<core::ProductScriptableObjects> car;
    engine::Ref<engine::Model> pack;
    engine::Event<> onClick;  // only while it can be chosen

    void SetCardPack(core::ProductScriptableObjects& shown);
    bool IsOwned() const;
    /// Says so, when it is the only one.
    void MarkLastCopy();
    /// It hangs before the player.
    void SetSelectable(bool on);
    /// On its hook, as after a knock.
    void PlaySwing();

    void PointerEntered(const engine::PointerEvent&) override;
    void PointerLeft(const engine::PointerEvent&) override;
    void PointerClicked(const engine::PointerEvent&) override;

private:
    collection::CollectionSaveDataBase& Record() const;
    bool Selectable() const { return selectable && IsOwned(); }

    bool selectable = false;
    engine::Ref<collection::CarFigures> figures;     // on it
    engine::Ref<engine::Transform> hook;             // the card swings about it
    engine::Ref<engine::SceneObject> ghost;          // in place of the pack
    engine::Ref<engine::Model> ghostCard, ghostCar;  // there
    engine::Ref<engine::Model> pricePlate;
    engine::Ref<engine::SceneObject> priceText, countText;  // each on a canvas of its own

    BOOST_DESCRIBE_CLASS(ToyCarSelectable, (engine::Component), (), (),
                         (pack, figures, hook, ghost, ghostCard, ghostCar, pricePlate, priceText, countText))
};

}  // namespace computer
