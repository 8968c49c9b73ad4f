#pragma once

#include "engine/object/object.h"

namespace casino {

/// The ball on its way round the wheel: it rolls, slows down and hops into a pocket. It lies on the turning wheel, and
/// only shows what the wheel has decided.
class BallManager : public engine::Component {
public:
    static constexpr float slowing = 5, hopping = 1.5f;  // seconds

    engine::Event<> onDrop;  // the hops begin

    void StartSpin();
    /// `pocket`: its angle on the wheel, in degrees. It takes `slowing` and `hopping`, or the hops alone when hurried.
    void FindNumber(float pocket, bool hurried = false);

protected:
    void EachFrame() override;

private:
    enum class Phase { Resting, Rolling, Slowing, Hopping };
    void Begin(Phase next);
    void Place(float radius, float height);

    Phase phase = Phase::Resting;
    float passed = 0;            // seconds of this phase
    float angle = 0;             // degrees on the wheel
    float from = 0, pocket = 0;  // the same, at the start of the phase and of the whole way

    BOOST_DESCRIBE_CLASS(BallManager, (engine::Component), (onDrop), (), ())
};

}  // namespace casino
