#pragma once

#include "engine/graphics/Model.h"
#include "engine/object/object.h"
#include "engine/ui/Pointer.h"

namespace casino {

class BlackJackNew;

/// A pile of chips of one value on the blackjack table. A click puts one of them into the stake.
class ChipCasino : public engine::Component, public engine::PointerTarget {
public:
    int chipValue = 1;                        // dollars
    int clickChip = 0;                        // how many of them are staked
    engine::Ref<engine::Model> staked;        // their pile, switched off in the data
    engine::Ref<engine::Transform> safePile;  // of the bank
    engine::Ref<BlackJackNew> blackJackManager;

    /// The shape of a pile; higher ones than this table can take look like the highest.
    std::string Shape(int count) const;
    /// Where one more comes to lie.
    engine::Vec3 Top() const;
    /// Shows as many as there are.
    void ShowStaked();

    void PointerEntered(const engine::PointerEvent&) override;
    void PointerLeft(const engine::PointerEvent&) override;
    void PointerPressed(const engine::PointerEvent& press) override;

private:
    void Offer(bool on);

    std::string print;  // on the chip: "100", "1K"

    BOOST_DESCRIBE_CLASS(ChipCasino, (engine::Component), (chipValue, staked, safePile, blackJackManager), (), (print))
};

}  // namespace casino
