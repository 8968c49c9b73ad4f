#include "customers/checkout/tillSums.h"

#include <array>
#include <cmath>

namespace customers::till {

float RoundToCents(double dollars) { return static_cast<float>(std::nearbyint(dollars * 100) / 100); }

int Offer(double total, int habit) {
    constexpr std::array<float, 4> notes{10, 20, 0, 50};
    const float sum = static_cast<float>(total);
    const float note = notes.at(static_cast<std::size_t>(habit));
    return static_cast<int>(std::ceil(note > 0 ? sum + (note - std::fmod(sum, note)) : sum));
}

float ChangeDue(int offered, double total) {
    return RoundToCents(static_cast<float>(offered) - static_cast<float>(total));
}

bool IsAccepted(float change, float due) { return std::floor(double{due}) <= change && change < double{due} + 1; }

float Add(float sum, float piece) { return std::nearbyint((sum + piece) * 1000) / 1000; }

}  // namespace customers::till
