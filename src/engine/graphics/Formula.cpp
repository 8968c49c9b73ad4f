#include "engine/graphics/Formula.h"

#include "engine/base/log.h"
#include "engine/base/math.h"

#include <charconv>
#include <cmath>
#include <vector>

namespace engine {
namespace {

class Reader {
public:
    Reader(std::string_view text, const Values& values) : whole(text), rest(text), values(values) {}

    double All() {
        const double result = Comparison();
        if (!Next().empty()) Fail(Text("'", rest, "' is too much"));
        return result;
    }

private:
    [[noreturn]] void Fail(const std::string& why) const {
        throw std::invalid_argument(Text("the formula '", whole, "' can't be read: ", why));
    }

    std::string_view Next() {
        while (!rest.empty() && rest.front() == ' ') rest.remove_prefix(1);
        return rest;
    }
    bool Take(std::string_view sign) {
        if (!Next().starts_with(sign)) return false;
        rest.remove_prefix(sign.size());
        return true;
    }

    double Comparison() {
        const double left = Sum();
        if (Take(">=")) return left >= Sum();
        if (Take("<=")) return left <= Sum();
        if (Take("==")) return left == Sum();
        if (Take("!=")) return left != Sum();
        if (Take(">")) return left > Sum();
        if (Take("<")) return left < Sum();
        return left;
    }

    double Sum() {
        double result = Product();
        while (true) {
            if (Take("+")) result += Product();
            else if (Take("-")) result -= Product();
            else return result;
        }
    }

    double Product() {
        double result = Single();
        while (true) {
            if (Take("*")) result *= Single();
            else if (Take("/")) {
                const double by = Single();
                if (by == 0) Fail("it divides by zero");
                result /= by;
            } else if (Take("%")) {
                const double by = Single();
                if (by == 0) Fail("it divides by zero");
                result -= by * std::floor(result / by);
            } else return result;
        }
    }

    double Single() {
        if (Take("-")) return -Single();
        if (Take("(")) {
            const double result = Comparison();
            if (!Take(")")) Fail("a bracket stays open");
            return result;
        }
        Next();
        double number = 0;
        const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        if (error == std::errc()) {
            rest.remove_prefix(static_cast<std::size_t>(end - rest.data()));
            return number;
        }
        std::size_t length = 0;
        while (length < rest.size() && (std::isalnum(static_cast<unsigned char>(rest[length])) || rest[length] == '_'))
            ++length;
        if (length == 0) Fail(rest.empty() ? "something is missing at its end" : Text("'", rest, "' is no number"));
        const std::string_view name = rest.substr(0, length);
        rest.remove_prefix(length);
        if (Take("(")) return Function(name);
        const auto found = values.find(name);
        if (found == values.end()) Fail(Text("there is no value '", name, "'"));
        if (const double* value = std::get_if<double>(&found->second)) return *value;
        Fail(Text("'", name, "' is a word"));
    }

    double Function(std::string_view name) {
        std::vector<double> a{Comparison()};
        while (Take(",")) a.push_back(Comparison());
        if (!Take(")")) Fail("a bracket stays open");
        const double x = a[0];
        if (a.size() == 2) {
            if (name == "min") return std::min(x, a[1]);
            if (name == "max") return std::max(x, a[1]);
        } else if (a.size() == 1) {
            if (name == "floor") return std::floor(x + 1e-6);
            if (name == "ceil") return std::ceil(x - 1e-6);
            if (name == "round") return std::round(x);
            if (name == "abs") return std::abs(x);
            if (name == "sqrt") return std::sqrt(std::max(x, 0.0));
            if (name == "sin") return std::sin(x * pi / 180);
            if (name == "cos") return std::cos(x * pi / 180);
            if (name == "atan") return std::atan(x) * 180 / pi;
            if (name == "noise") {
                const double wild = std::sin(x * 127.1 + 11.7) * 43758.5453;
                return wild - std::floor(wild);
            }
        }
        Fail(Text("there is no function '", name, "' with ", a.size(), " values"));
    }

    std::string_view whole, rest;
    const Values& values;
};

}  // namespace

double Calculate(std::string_view formula, const Values& values) { return Reader(formula, values).All(); }

}  // namespace engine
