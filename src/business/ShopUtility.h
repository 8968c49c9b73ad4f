#pragma once

#include <optional>
#include <string>

namespace business {

/// Texts about the shop that several screens show.
struct ShopUtility {
    static std::string GetTabelaName();  // the shop's name, as it stands over the door
    /// "Day 12"; of today when no day is given.
    static std::string GetDaysName(std::optional<int> totalDay = {});
};

}  // namespace business
