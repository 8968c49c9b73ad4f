#pragma once

#include "engine/data/Asset.h"

#include <algorithm>

namespace core {

/// Two numbers between which chance decides.
struct Span {
    float from = 0, to = 0;
    float Pick() const;
    BOOST_DESCRIBE_CLASS(Span, (), (from, to), (), ())
};

/// Customers, by the number of days that the shop exists. A row holds up to its last day, and the last row for ever.
struct Rush {
    int lastDay = 0, from = 0, end = 0;  // how many come in 260 seconds: `end` itself never
    BOOST_DESCRIBE_CLASS(Rush, (), (lastDay, from, end), (), ())
};
struct Appetite {
    int lastDay = 0, most = 0;  // how many things one of them wants
    BOOST_DESCRIBE_CLASS(Appetite, (), (lastDay, most), (), ())
};

/// How many come in one delivery.
struct PackSize {
    int usual = 0, large = 0;
    int Of(bool isLarge) const { return isLarge ? large : usual; }
    BOOST_DESCRIBE_CLASS(PackSize, (), (usual, large), (), ())
};

/// The numbers behind customers, prices, levels and bills: data/assets/economy.json, which says what each of them is.
/// What a single thing costs stands in the catalogue.
class Economy : public engine::Asset {
public:
    static const Economy& Get();

    std::vector<Rush> rushes;
    std::vector<Appetite> appetites;

    float margin = 0, carMargin = 0, boxMargin = 0, megaBoxMargin = 0, trackMargin = 0;
    float buyingDrift = 0;
    Span marginDrift, marginWithFewStars, marginWithManyStars;
    float manyStars = 0;
    float bargain = 0;
    Span tooDear;

    PackSize pack, megaPack, trackPack, shelfOfEight, shelfOfSixteen;

    int firstLevel = 0, everyLevel = 0;
    float experienceFactor = 0;
    int boxesADay = 0;

    int rent = 0, rentForFloor = 0, power = 0, powerForFloor = 0;
    Span powerDrift;

    BOOST_DESCRIBE_CLASS(Economy, (engine::Asset),
                         (rushes, appetites, margin, carMargin, boxMargin, megaBoxMargin, trackMargin, buyingDrift,
                          marginDrift, marginWithFewStars, marginWithManyStars, manyStars, bargain, tooDear, pack,
                          megaPack, trackPack, shelfOfEight, shelfOfSixteen, firstLevel, everyLevel, experienceFactor,
                          boxesADay, rent, rentForFloor, power, powerForFloor, powerDrift),
                         (), ())
};

/// The row for this day.
template <class Row>
const Row& RowOf(const std::vector<Row>& table, int day) {
    const auto row = std::find_if(table.begin(), table.end(), [&](const Row& one) { return day <= one.lastDay; });
    return row == table.end() ? table.back() : *row;
}

}  // namespace core
