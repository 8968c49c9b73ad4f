#pragma once

#include "engine/ui/Label.h"

namespace casino {

/// What may be staked at the roulette table, on the label that says it.
class LimitBetPlate : public engine::Component {
public:
    static constexpr int min = 1, max = 1000;  // dollars, of all bets together

    /// Flashes when it isn't allowed.
    bool AllowLimit(int total);

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(LimitBetPlate, (engine::Component), (), (), ())
};

}  // namespace casino
