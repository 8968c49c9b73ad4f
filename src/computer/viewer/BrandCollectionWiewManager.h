#pragma once

#include "computer/viewer/BrandCollectionWiewUI.h"
#include "computer/viewer/ToyCarsPackInspect.h"
#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "engine/time/Routine.h"

namespace computer {
class ComputerUI;
}
namespace collection {
class StageCamera;
}
namespace shopfloor {
class PlaceableInteractInfoExhibit;
}

namespace computer {

class ToyCarSelectable;

/// The player's cars on a merry-go-round, one series at a time. Each of its walls has room for three packs, and those
/// on the wall before the player can be taken off, to be looked at or for a stand in the shop.
class BrandCollectionWiewManager : public core::pinnacrest::Singleton<BrandCollectionWiewManager> {
public:
    /// `computer` is where the player comes from and goes back to.
    void Open(computer::ComputerUI* computer = nullptr);
    /// To choose a car for a slot of a stand.
    void Open_ShelfAddCar(shopfloor::PlaceableInteractInfoExhibit& exhibit, int slot);
    void Close();
    /// The reward for a collection in which nothing is missing: a parade round the ring.
    void GarageCarActive() const;
    bool IsActive() const { return isActive; }

protected:
    void WhenCreated() override;

private:
    void ListElements();
    engine::Routine Hang(std::vector<engine::Ref<core::ProductScriptableObjects>> cars);
    void MoveAListWithBElement(bool left);
    void TurnTo(int wall);
    void Choose(ToyCarSelectable& card);
    void GoBack();
    /// To another program of the computer.
    void LeaveFor(const char* program);

    engine::Ref<collection::StageCamera> scrollCam;
    engine::Ref<engine::SceneObject> ring;
    engine::Ref<engine::Transform> shelfTransform;  // turns; each child is a wall, and each child of that a place
    engine::Ref<engine::Template> cardPrefab;
    engine::Ref<BrandCollectionWiewUI> brandCollectionWiewUI;
    engine::Ref<ToyCarsPackInspect> toyCarsPackInspect;
    std::vector<engine::Ref<engine::SceneObject>> garageCars;

    bool isActive = false;
    int currentShelf = 0, filledShelves = 0;
    std::vector<engine::Ref<ToyCarSelectable>> collectionPackList;  // from the first wall on
    engine::Ref<computer::ComputerUI> cameFrom;
    engine::Ref<shopfloor::PlaceableInteractInfoExhibit> selectedExhibitShelf;  // that wants a car
    int exhibitShelfPointIndex = 0;

    BOOST_DESCRIBE_CLASS(BrandCollectionWiewManager, (engine::Component), (), (),
                         (scrollCam, ring, shelfTransform, cardPrefab, brandCollectionWiewUI, toyCarsPackInspect,
                          garageCars))
};

}  // namespace computer
