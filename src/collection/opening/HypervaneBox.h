#pragma once

#include "collection/opening/OpenedBox.h"
#include "collection/opening/ToyCarsPack.h"
#include "engine/animation/Animator.h"

namespace collection {

/// A box of cars. Its cards fly out face down, and the player turns them one by one or all at once. A last click sends
/// them into the collection.
class HypervaneBox : public OpenedBox {
public:
    std::vector<engine::Ref<ToyCarsPack>> smallBoxes;

    void AllTurnCard();
    void OnClickX2AdsButton();

    /// What a card is worth in experience.
    static int CalculateXP(core::RarityValue rarity, core::QualityType seriesCar);

protected:
    void StartDataIns() override;
    engine::Routine Opening() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    void Book();
    engine::Routine CardsMove();
    /// The dearest card.
    const ToyCarsPack& ExpensiveCard() const;
    engine::Routine Turn(engine::Ref<ToyCarsPack> card, bool alone);
    engine::Routine AllTurnCourutine();
    engine::Routine IntoCollection();
    ToyCarsPack* CardAt(engine::Vec2 pixel) const;
    void ClickOn(ToyCarsPack* card);
    void TurnWhileHeld();
    std::vector<engine::Ref<ToyCarsPack>> Unturned() const;
    /// Brings one card close to the eyes while the others wait; null sends it back.
    void LookAt(ToyCarsPack* card);

    bool isMythicalPromised = false;    // and among the cards
    int turning = 0;                    // cards on their way round
    float untilTurn = 0;                // seconds, while the button for all is held down
    bool turnsWhileHeld = false;        // so the click at the end of it turns no more
    engine::Ref<ToyCarsPack> lookedAt;  // close to the eyes
    engine::Ref<ToyCarsPack> pointedAt;

    engine::Ref<engine::Template> toyCarsPack, particleOpen;
    engine::Ref<engine::Model> boxRenderer, lid;
    engine::Ref<engine::Animator> animator;

    BOOST_DESCRIBE_CLASS(HypervaneBox, (OpenedBox), (), (), (toyCarsPack, particleOpen, boxRenderer, lid, animator))
};

}  // namespace collection
