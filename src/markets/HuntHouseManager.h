#pragma once

#include "core/effects/TweenAnimation.h"
#include "engine/graphics/Light.h"
#include "engine/time/Routine.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressRing.h"
#include "engine/ui/RarityTag.h"
#include "engine/ui/Surface.h"
#include "markets/HuntHouseShelf.h"
#include "markets/PackSeller.h"

namespace markets {

class HuntHouseCustomerSpawner;

/// A little house that opens once a day, for 90 seconds: who comes first finds twelve toy cars at the market's price.
/// Nothing of it is saved.
class HuntHouseManager : public PackSeller {
public:
    std::vector<engine::Ref<HuntHouseShelf>> shelfs;
    int unownedProduct = 0;  // packs that are there and hold a car that the player is missing

    /// Announces the hunt, unless that was done today.
    void OpenHunt();
    /// The day is over. The door waits for a player who is still inside.
    void CloseDoor();
    /// It is gone for the player.
    void VisitorTakes(ToyCarsPackInteractable& pack);

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenTaken() override;
    engine::Money Price() const override { return handCar->MarketPrice(); }
    void LetGo() override;
    void Buy() override;
    void LeavePackage() override;

private:
    engine::Routine Hunt();
    engine::Routine FillShelfsPoints();
    engine::Routine HandleCountdown(int seconds);
    engine::Routine Shut();
    void OpenDoor();
    void SlideDoor(const engine::Vec3& to);
    void EndHunt();
    void TakeFromShelf(const Pack& pack);
    void UpdateCountdownText(int seconds);
    void CollectionCountInfo();
    void LetPlayerOut();
    bool IsPlayerWithin(float metres) const;  // of the room

    bool fillTrigger = false;   // today's hunt was announced
    bool isViewable = false;    // the door is open for it
    int countdownSeconds = 30;  // from then on, until the door opens
    int huntSeconds = 90;

    engine::Ref<engine::Transform> doorTransform;
    engine::Vec3 positionOpen{0}, positionClose{0};
    engine::Ref<engine::Room> room;
    engine::Ref<engine::SceneObject> signal;      // a lamp that is lit as long as something is on
    engine::Ref<core::TweenAnimation> clockHand;  // goes round once while the door is open
    engine::Ref<engine::Label> countdownText;     // on a board over the door
    engine::Ref<HuntHouseCustomerSpawner> customerSpawner;

    // On the screen while the door is open.
    engine::Ref<engine::SceneObject> backDownObject;
    engine::Ref<engine::Label> countdownOpenText, unownedProductText;
    engine::Ref<engine::ProgressRing> countdownRing;
    // Beside the pack in the hand.
    engine::Ref<engine::Surface> packagePricesImage;
    engine::Ref<engine::RarityTag> packageRarity;
    engine::Ref<engine::Label> packagePricesText;
    engine::Ref<engine::SceneObject> newImage;

    BOOST_DESCRIBE_CLASS(HuntHouseManager, (PackSeller), (OpenHunt), (),
                         (shelfs, countdownSeconds, huntSeconds, doorTransform, positionOpen, positionClose, room,
                          signal, clockHand, countdownText, customerSpawner, backDownObject, countdownOpenText,
                          unownedProductText, countdownRing, packagePricesImage, packageRarity, packagePricesText,
                          newImage))
};

}  // namespace markets
