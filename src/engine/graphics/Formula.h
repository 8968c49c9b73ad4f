#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

/// Named numbers and words that the formulas of a shape file may use.
using Values = std::map<std::string, std::variant<double, std::string>, std::less<>>;

/// "width / 2 - 0.1", "floor(width / 2.8)", "i * 0.4", "floors > 1": numbers, names, + - * / %, comparisons (1 or 0),
/// brackets, and floor, ceil, round, abs, min, max, sqrt, sin, cos and atan in degrees, noise (0..1, the same for the
/// same number). Throws std::invalid_argument with a sentence when it is none.
double Calculate(std::string_view formula, const Values& values);

}  // namespace engine
