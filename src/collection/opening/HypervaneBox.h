#pragma once

#include "collection/opening/PlayerCamChange.h"
#include "collection/opening/ToyCarsPack.h"
#include "engine/animation/Animator.h"
#include "engine/time/Routine.h"

namespace collection {

/// A box of cars that is being opened. It comes before the eyes and waits for a click; its lid opens, cards fly out
/// face down, and the player turns them one by one or all at once. A last click sends them into the collection.
///
/// Nothing is given away before the lid opens: until then the box can be closed again.
class HypervaneBox : public engine::Component {
public:
    enum class State { Coming, Shut, CardsFlying, Turning, Counting, Finished, Leaving, Gone };

    engine::Ref<core::ProductScriptableObjects> boxData;
    bool progressingOpenChoose = false;  // opens, turns and leaves by itself
    std::vector<engine::Ref<ToyCarsPack>> smallBoxes;

    State GetState() const { return state; }
    bool IsOpen() const { return state >= State::CardsFlying; }

    /// From where the player holds `inHand`.
    void OpenBox(const engine::Transform& inHand);
    /// One that is still shut goes back there; with all cards turned, they go into the collection.
    void CloseBoxOpening();
    void AllTurnCard();

    /// What a card is worth in experience.
    static int CalculateXP(core::RarityValue rarity, core::QualityType seriesCar);

protected:
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    void StartDataIns();
    void Book();
    engine::Routine Opening();
    engine::Routine Tremble();
    engine::Routine CardsMove();
    engine::Routine Turn(engine::Ref<ToyCarsPack> card, bool alone);
    engine::Routine AllTurnCourutine();
    engine::Routine IntoCollection();
    ToyCarsPack* CardAt(engine::Vec2 pixel) const;
    void ClickOn(ToyCarsPack* card);
    std::vector<engine::Ref<ToyCarsPack>> Unturned() const;
    /// Brings one card close to the eyes while the others wait; null sends it back.
    void LookAt(ToyCarsPack* card);

    State state = State::Coming;
    bool clicked = false;               // in this frame, and not on a button
    bool isMythicalPromised = false;    // and among the cards
    int turning = 0;                    // cards on their way round
    engine::Ref<ToyCarsPack> lookedAt;  // close to the eyes
    engine::Ref<ToyCarsPack> pointedAt;

    engine::Ref<engine::Template> toyCarsPack, particleOpen;
    engine::Ref<engine::Model> boxRenderer, lid;
    engine::Ref<engine::Animator> animator;

    BOOST_DESCRIBE_CLASS(HypervaneBox, (engine::Component), (), (),
                         (toyCarsPack, particleOpen, boxRenderer, lid, animator))
};

}  // namespace collection
