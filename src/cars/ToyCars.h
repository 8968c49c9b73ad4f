#pragma once

#include "cars/CarPlan.h"

#include <string>
#include <string_view>
#include <vector>

namespace cars {

/// How rare a car is, as its paint and its card tell.
struct Rarity {
    std::string id;
    engine::Color color;
    engine::Finish card;  // of the print: sheen, foil
};

/// Cars that belong together: they share a card and a box.
struct Series {
    std::string id;
    std::string name;  // as it is printed
    engine::Color color, dark;
    std::string pattern;        // dots, speed, hills, chevron, rays, check, diamond, stars, capsules
    std::vector<Vec2> cardTop;  // the cut of the card's upper edge: mm from the left, mm above the shoulder
    engine::Finish box;
};

struct ToyCar {
    int id = 0;
    std::string name, type;
    int series = 0, rarity = 0;  // places in the lists below
    bool souvenir = false;       // made for one occasion, in no series' box
    CarPlan plan;
};

/// Every toy car that there is, from data/cars.json: names, colours and shapes. What they cost and can do stands in the
/// catalogue of products; what its card and its box say, in the table "Cars" of the texts. A car with faulty numbers is
/// left out with a line in the log.
class ToyCars {
public:
    static const std::vector<ToyCar>& All();
    static const ToyCar* Find(int id);
    static const ToyCar* Find(std::string_view id);  // as text, which may be no number at all
    static const std::vector<Rarity>& Rarities();    // from common to special
    static const std::vector<Series>& AllSeries();
    static const Series* FindSeries(std::string_view id);
    /// The car of this series and rarity that isn't a souvenir.
    static const ToyCar* Find(int series, int rarity);

    /// The next question reads the file again.
    static void Clear();
};

}  // namespace cars
