#pragma once
// The kinds by which products, cars and boxes are sorted. Saves and data files store their names.

#include <boost/describe/enum.hpp>

namespace core {

enum class ProductType {
    None,
    CarSupriseBox,
    Car,
    Skill,
    Default,
    SkillSupriseBox,
    RaceTrackBox,
    MegaSupriseBox,
    CombinedBoxes,
    Misc
};
BOOST_DESCRIBE_ENUM(ProductType, None, CarSupriseBox, Car, Skill, Default, SkillSupriseBox, RaceTrackBox,
                    MegaSupriseBox, CombinedBoxes, Misc)

/// Which set of places on a shelf a product takes.
enum class ProductPlacePointType {
    Normal,
    RaceTrackSize,
    MegaSupriseBox,
    CombineBoxes,
    shelf_16x,
    shelf_8x,
    Skill,
    Car
};
BOOST_DESCRIBE_ENUM(ProductPlacePointType, Normal, RaceTrackSize, MegaSupriseBox, CombineBoxes, shelf_16x, shelf_8x,
                    Skill, Car)

enum class RarityValue { COMMON, UNCOMMON, RARE, EPIC, LEGENDARY, MYTHICAL, SPECIAL };
BOOST_DESCRIBE_ENUM(RarityValue, COMMON, UNCOMMON, RARE, EPIC, LEGENDARY, MYTHICAL, SPECIAL)

/// The series of a car, and of the box that it comes from.
enum class QualityType { None, Basic, Faster, Ultra, Pro, Master, Champion, Elite, Extra, VendingMachine };
BOOST_DESCRIBE_ENUM(QualityType, None, Basic, Faster, Ultra, Pro, Master, Champion, Elite, Extra, VendingMachine)

/// How readily customers pick a product.
enum class SaleSpeedType { Fast, Regular, Slow };
BOOST_DESCRIBE_ENUM(SaleSpeedType, Fast, Regular, Slow)

// Of things to wear: by these the shop's filters and the paintable articles are sorted.

enum class PersonType { None, Man, Woman, Boy, Girl };
BOOST_DESCRIBE_ENUM(PersonType, None, Man, Woman, Boy, Girl)

enum class ProductsCategoryType { None, OuterWear, UnderWear, Shoes, Hat };
BOOST_DESCRIBE_ENUM(ProductsCategoryType, None, OuterWear, UnderWear, Shoes, Hat)

/// Where it is worn.
enum class ProductsLocation { None, UpperBody, LowerBody, FullBody, Shoes, Head, Face, Regular, Hat };
BOOST_DESCRIBE_ENUM(ProductsLocation, None, UpperBody, LowerBody, FullBody, Shoes, Head, Face, Regular, Hat)

// clang-format off
enum class ProductsType {
    None,
    Beachwear, Coat, Dress, Leggings, Pants, Shirt, Short, Skirt, Sweater, Sweatshirt, Tshirt, Tracksuit,
    Athlete, Boxers, Bra, Nightgown, Pajamas, Panties, Socks,
    Babet, Boots, ClassicShoes, HeeledShoes, Panduf, Slippers, Sneakers,
    Hat,
    Sneaker, Beach, Hoodie, Jacket, Raincoat, FlipFlops, Shoes
};
// clang-format on
BOOST_DESCRIBE_ENUM(ProductsType, None, Beachwear, Coat, Dress, Leggings, Pants, Shirt, Short, Skirt, Sweater,
                    Sweatshirt, Tshirt, Tracksuit, Athlete, Boxers, Bra, Nightgown, Pajamas, Panties, Socks, Babet,
                    Boots, ClassicShoes, HeeledShoes, Panduf, Slippers, Sneakers, Hat, Sneaker, Beach, Hoodie, Jacket,
                    Raincoat, FlipFlops, Shoes)

}  // namespace core
