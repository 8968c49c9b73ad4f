#pragma once

#include "casino/roulette/ChipStack.h"
#include "engine/ui/Pointer.h"

namespace casino {

class Cloth;

enum class BetType { Straight, Split, Corner, Street, DoubleStreet, Row, Dozen, Low, High, Even, Odd, Red, Black };
BOOST_DESCRIBE_ENUM(BetType, Straight, Split, Corner, Street, DoubleStreet, Row, Dozen, Low, High, Even, Odd, Red,
                    Black)

/// A place on the roulette cloth that takes chips. What it pays follows from how many numbers it covers.
class BetSpace : public engine::Component, public engine::PointerTarget {
public:
    BetType betType = BetType::Straight;
    std::vector<int> winningNumbers;  // 37 is the double zero
    engine::Vec2 size{0};             // metres
    engine::Ref<Cloth> cloth;

    bool Covers(int number) const;
    int GetValue() const { return value; }  // dollars that lie on it
    void SetValue(int dollars);
    /// The ball rests: its chips go, and this is what they bring. `payout` is for a single number.
    int ResolveBet(int result, int payout);
    /// A line of light round it.
    void Light(bool on);
    /// Above its chips.
    engine::Vec3 Top() const;

    void PointerEntered(const engine::PointerEvent&) override;
    void PointerLeft(const engine::PointerEvent&) override;
    void PointerClicked(const engine::PointerEvent& e) override;

private:
    int value = 0;
    engine::Ref<ChipStack> stack;
    engine::Ref<engine::SceneObject> light;

    BOOST_DESCRIBE_CLASS(BetSpace, (engine::Component), (betType, winningNumbers), (), ())
};

}  // namespace casino
