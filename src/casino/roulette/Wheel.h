#pragma once

#include "casino/roulette/BallManager.h"

#include <vector>

namespace casino {

/// The roulette wheel. It turns all the time, and decides where the ball falls: five seconds into a spin it draws a
/// number, each as likely as any other, and six and a half seconds later the ball rests there, whatever happens.
class Wheel : public engine::Component {
public:
    static constexpr float speed = 62.5f;  // degrees a second
    static constexpr int doubleZero = 37;

    engine::Ref<BallManager> ball;
    engine::Event<int> onResult;

    void Spin();
    /// Gives the result now; the ball hurries after it.
    void Finish();
    /// What a single number brings for each dollar.
    int Payout() const { return payout; }

protected:
    Wheel(std::vector<int> numbers, int payout) : numbers(std::move(numbers)), payout(payout) {}
    void EachFrame() override;

private:
    void Draw();
    void Settle();
    float AngleOf(int number) const;

    const std::vector<int> numbers;  // in their order on the wheel
    const int payout;
    bool spinning = false;
    int drawn = -1;

    BOOST_DESCRIBE_CLASS(Wheel, (engine::Component), (ball), (), ())
};

/// With a single zero.
class EuropeanWheel : public Wheel {
public:
    EuropeanWheel();
    BOOST_DESCRIBE_CLASS(EuropeanWheel, (Wheel), (), (), ())
};

/// With a double zero, too, and a dollar more for a single number.
class AmericanWheel : public Wheel {
public:
    AmericanWheel();
    BOOST_DESCRIBE_CLASS(AmericanWheel, (Wheel), (), (), ())
};

}  // namespace casino
