#include "casino/roulette/Wheel.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(EuropeanWheel)
REGISTER_COMPONENT(AmericanWheel)

EuropeanWheel::EuropeanWheel()
    : Wheel({0, 32, 15, 19, 4, 21, 2,  25, 17, 34, 6,  27, 13, 36, 11, 30, 8, 23, 10,
             5, 24, 16, 33, 1, 20, 14, 31, 9,  22, 18, 29, 7,  28, 12, 35, 3, 26},
            36) {}

AmericanWheel::AmericanWheel()
    : Wheel({doubleZero, 27, 10, 25, 29, 12, 8, 19, 31, 18, 6, 21, 33, 16, 4, 23, 35, 14, 2,
             0,          28, 9,  26, 30, 11, 7, 20, 32, 17, 5, 22, 34, 15, 3, 24, 36, 13, 1},
            37) {}

void Wheel::EachFrame() { GetTransform().Rotate({0, -speed * Time::delta, 0}); }

void Wheel::Spin() {
    spinning = true;
    drawn = -1;
    ball->StartSpin();
    Tween::Call(*this, 5, [this] { Draw(); });
}

void Wheel::Draw() {
    drawn = Random::Pick(numbers);
    ball->FindNumber(AngleOf(drawn));
    Tween::Call(*this, BallManager::slowing + BallManager::hopping, [this] { Settle(); });
}

void Wheel::Settle() {
    spinning = false;
    onResult.Raise(drawn);
}

void Wheel::Finish() {
    if (!spinning) return;
    Tweens::Stop(*this);
    if (drawn < 0) drawn = Random::Pick(numbers);
    ball->FindNumber(AngleOf(drawn), true);
    Settle();
}

float Wheel::AngleOf(int number) const {
    const auto place = std::find(numbers.begin(), numbers.end(), number) - numbers.begin();
    return 180 + 360 * static_cast<float>(place) / static_cast<float>(numbers.size());
}

}  // namespace casino
