#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/graphics/Model.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "shopfloor/areas/ItemTakePointData.h"

namespace shopfloor {

class BoxOpenClose;
class Carryable;
class PlaceableInteractInfoBox;
class StorageShelfPoint;

/// A delivered box full of one product.
class ProductBoxController : public engine::Component, public core::ISaveableComponent {
public:
    engine::Ref<PlaceableInteractInfoBox> placeableInteractInfoBox;  // its inside
    engine::Ref<BoxOpenClose> boxOpenClose;                          // its lid
    engine::Ref<engine::Collider> boxCollider;
    engine::Ref<Carryable> carryable;
    ItemTakePointData itemTakePoint;                               // where people stand to lift it
    engine::Ref<engine::SceneObject> isAnyWorkerGoingToPickUpBox;  // who has it in mind; none: free
    engine::Ref<StorageShelfPoint> AssignedStorageShelfPoint;      // the place of a rack that it stands on
    /// A worker was the last to lift it. Wherever it stands now, the staff see to it as to what is delivered.
    bool isLeftToStaff = false;

    /// Those of the rack when it stands on one.
    const ItemTakePointData& GetItemTakePoints() const;
    /// Names the viewer who sent it.
    void SetTwitchBox(const std::string& userName, int bitStarId);

    SaveList SaveMembers() override { return {isLeftToStaff}; }
    void LoadMembers(const SaveList& members) override { members.Read(isLeftToStaff); }

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    // For boxes that viewers send.
    engine::Ref<engine::SceneObject> cardboard;
    std::vector<engine::Color> giftColors;  // by how generous they were, from 2 on
    engine::Ref<engine::SceneObject> twitchUserNameParent;
    engine::Ref<engine::Label> twitchUserNameText;

    BOOST_DESCRIBE_CLASS(ProductBoxController, (engine::Component), (itemTakePoint, isLeftToStaff), (),
                         (cardboard, giftColors, twitchUserNameParent, twitchUserNameText))
};

}  // namespace shopfloor
