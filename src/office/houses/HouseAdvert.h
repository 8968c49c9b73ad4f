/*
 * Plain data that tells what an offered house is like: a set of small enums and one struct that
 * gathers them. PurchasableHouseData keeps a list of these adverts and finds them by houseNo. The
 * Boost.Describe lists beside the types let other code walk their names and members, so they have
 * to be kept in step with the declarations by hand.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <string>

namespace office {

// The enumerators here and below get their numbers from their order, so one put in the middle
// shifts those after it: a new one before IkiArtiUc would move that from 3 to 4.
enum class HouseFeature { BirArtiBir, BirArtiIki, BirArtiUc, IkiArtiUc, IkiArtiBes };  // living rooms + bedrooms
enum class HouseScuareMeter { Yuz, YuzKirkBes, YuzAltmis, YuzYetmisBes, IkiYuz, UcYuz, UcYuzElli, BesYuzAltmis };
enum class DistrickType { Mahalle1, Mahalle2, Mahalle3 };
enum class HouseSchoolDistance { CokUzak, Uzak, Orta, Yakin, CokYakin };
enum class HouseCityDistance { CokUzak, Uzak, Orta, Yakin, CokYakin };
enum class HouseFurnitureStatus { Furnitured, NotFurnitured };
enum class HouseGarageStatus { HasGarage, NoGarage };
enum class HouseCleanStatus { clean, littleClean, littleDirty, dirty, bigDirty };
enum class HousePopularityStatus { OneStar, TwoStar, ThreeStar, FourStar, FiveStar };
BOOST_DESCRIBE_ENUM(HouseFeature, BirArtiBir, BirArtiIki, BirArtiUc, IkiArtiUc, IkiArtiBes)
BOOST_DESCRIBE_ENUM(HouseScuareMeter, Yuz, YuzKirkBes, YuzAltmis, YuzYetmisBes, IkiYuz, UcYuz, UcYuzElli, BesYuzAltmis)
BOOST_DESCRIBE_ENUM(DistrickType, Mahalle1, Mahalle2, Mahalle3)
BOOST_DESCRIBE_ENUM(HouseSchoolDistance, CokUzak, Uzak, Orta, Yakin, CokYakin)
BOOST_DESCRIBE_ENUM(HouseCityDistance, CokUzak, Uzak, Orta, Yakin, CokYakin)
BOOST_DESCRIBE_ENUM(HouseFurnitureStatus, Furnitured, NotFurnitured)
BOOST_DESCRIBE_ENUM(HouseGarageStatus, HasGarage, NoGarage)
BOOST_DESCRIBE_ENUM(HouseCleanStatus, clean, littleClean, littleDirty, dirty, bigDirty)
BOOST_DESCRIBE_ENUM(HousePopularityStatus, OneStar, TwoStar, ThreeStar, FourStar, FiveStar)

/// What is told of a house that is offered.
struct HouseAdvert {
    // Counts from 1, as PurchasableHouseData::GetHouse does. If two adverts share a number,
    // GetAdvert finds the first.
    int houseNo = 1;
    std::string picture;
    // Copied into the house's buyPrice only while that is 0; from then on the two go their own
    // ways.
    float price = 0;       // on the first day
    bool hasSign = false;  // that sells it; all others are only to look at
    HouseFeature rooms = HouseFeature::BirArtiBir;
    HouseScuareMeter size = HouseScuareMeter::Yuz;
    int metres = 0;  // square ones, in place of the size that houses usually have
    DistrickType district = DistrickType::Mahalle1;
    HouseSchoolDistance school = HouseSchoolDistance::Orta;
    HouseCityDistance city = HouseCityDistance::Orta;
    HouseFurnitureStatus furniture = HouseFurnitureStatus::NotFurnitured;
    HouseGarageStatus garage = HouseGarageStatus::NoGarage;
    HouseCleanStatus cleanness = HouseCleanStatus::clean;
    HousePopularityStatus stars = HousePopularityStatus::ThreeStar;
};
// A member left out of this list still compiles, but code that works through the description won't
// see it.
BOOST_DESCRIBE_STRUCT(HouseAdvert, (),
                      (houseNo, picture, price, hasSign, rooms, size, metres, district, school, city, furniture, garage,
                       cleanness, stars))

}  // namespace office
