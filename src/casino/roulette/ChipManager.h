#pragma once

#include "engine/object/object.h"
#include "engine/ui/Pointer.h"

namespace casino {

class ChipManager;

/// A pile beside the roulette cloth from which chips are taken.
class Chip : public engine::Component, public engine::PointerTarget {
public:
    int value = 1;  // dollars

    void PointerEntered(const engine::PointerEvent&) override;
    void PointerLeft(const engine::PointerEvent&) override;
    void PointerClicked(const engine::PointerEvent& e) override;

private:
    void Grow(float to, float seconds);

    BOOST_DESCRIBE_CLASS(Chip, (engine::Component), (value), (), ())
};

/// Knows which chips the player bets with; the chosen pile has a ring round it.
class ChipManager : public engine::Component {
public:
    engine::Event<> onChosen;

    int GetSelectedValue() const { return selected ? selected->value : 0; }
    void Select(Chip& chip);
    /// Only whoever may bet can choose.
    void EnableChips(bool on) { inUse = on; }
    bool InUse() const { return inUse; }

private:
    engine::Ref<Chip> selected;
    engine::Ref<engine::Transform> ring;
    bool inUse = false;

    BOOST_DESCRIBE_CLASS(ChipManager, (engine::Component), (), (), (selected, ring))
};

}  // namespace casino
