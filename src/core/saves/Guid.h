#pragma once

#include "engine/data/Type.h"

#include <boost/describe/class.hpp>

#include <array>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace core {

/// What tells one object from all others, in every game: 16 bytes.
struct Guid {
    std::array<std::uint8_t, 16> bytes{};

    static Guid Random();
    /// Always the same one for the same text.
    static Guid Named(std::string_view text);

    bool IsEmpty() const { return *this == Guid(); }
    std::string ToText() const;  // "0f8fad5b-d9cb-469f-a165-70867728950e"
    auto operator<=>(const Guid&) const = default;
};
BOOST_DESCRIBE_STRUCT(Guid, (), (bytes))
/// Data gives it a name of one's choice.
void ReadData(const engine::Json& value, Guid& out, engine::DataReader& reader);

}  // namespace core
