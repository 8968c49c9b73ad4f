#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "office/cleaning/RycleInteract.h"
#include "office/cleaning/RycleRing.h"
#include "office/cleaning/Trash.h"
#include "survival/hands/Wieldable.h"

namespace office {

/// The hand around a piece of rubbish. Using it lets go.
class TrashHand : public engine::Component, public player::IUseHandler {
public:
    engine::Ref<engine::Transform> palm;

    void Use(player::UsePhase phase) override;

protected:
    void EachFrame() override;
    void WhenDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(TrashHand, (engine::Component), (), (), (palm))
};

/// The recycling bins, and the piece of rubbish that the player would like to be rid of.
class RycleManager : public core::pinnacrest::Singleton<RycleManager> {
public:
    /// Null with free hands.
    Trash* UsableTrash() const { return usableTrash; }
    /// From the floor; what was in the hand is left there in its place.
    void Take(Trash& trash);
    void Drop();

    void OpenWhellMenu() { ring->Open(); }
    /// What is in the hand into one of the bins. A wrong one doesn't take it.
    void ThorowTrash(int indexRycleBox);
    /// From wherever it is into its own bin.
    void ThrowAway(Trash& trash);

protected:
    void WhenStarted() override;

private:
    void Follow(const engine::Component* held);
    engine::Routine TakeUp();
    Trash& LetGo();
    void LetFall();
    void FreeHands();
    void LeaveForTonight();
    engine::Vec3 OpenBin(int number);  // where its mouth is

    engine::Ref<engine::Template> hand;  // with a TrashHand
    engine::Ref<RycleRing> ring;
    std::vector<engine::Ref<RycleInteract>> bins;  // by TrashType, and in the ring's order

    engine::Ref<survival::Wieldable> made;  // of `hand`
    engine::Ref<Trash> usableTrash;
    double heldSince = -1;  // below 0: the hand hasn't come up

    BOOST_DESCRIBE_CLASS(RycleManager, (engine::Component), (), (), (hand, ring, bins))
};

}  // namespace office
