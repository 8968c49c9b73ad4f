#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include <vector>

namespace office {

/// Somebody who collects the rent of some houses.
struct RentCollectorData {
    int dailySalary = 0;
    int collectRentCountInDay = 0;
    int rentCollectorNameIndex = 0;
    int rentCollectorID = 0;
    std::vector<int> selectedHouseNumbers;
    bool playerTakeMoneyToday = false;
};
BOOST_DESCRIBE_STRUCT(RentCollectorData, (),
                      (dailySalary, collectRentCountInDay, rentCollectorNameIndex, rentCollectorID,
                       selectedHouseNumbers, playerTakeMoneyToday))

/// Who works for the office, and what they cost.
struct OfficeWorkerDataHolder {
    bool hasAccountant = false, accountantWorkedToday = false;
    int accountantsID = 0;  // GameSettings::officeWorkersHolder
    int rentCollectorCount = 0;
    std::vector<RentCollectorData> rentCollectorData;

    /// Per cent of the day's taxes; without an accountant at work they are highest.
    int GetAccountantTaxValue() const;
    int GetDailyWorkerSalaries() const;
    bool HasRentCollectorID(int id) const;
    bool DismissalRentCollector(int index);  // false when there is none
    bool CanHireRentCollector() const { return true; }
    void Reset() { *this = {}; }
};
BOOST_DESCRIBE_STRUCT(OfficeWorkerDataHolder, (),
                      (hasAccountant, accountantWorkedToday, accountantsID, rentCollectorCount, rentCollectorData))

/// Which paint each of a house's materials wears.
struct HousePaintData {
    int materialID = 0, selectedPaindID = 0;
};
struct HousePaintDataHolder {
    std::vector<HousePaintData> housePaintData;

    const HousePaintData* GetPaintData(int materialID) const;  // null when there is none
};
BOOST_DESCRIBE_STRUCT(HousePaintData, (), (materialID, selectedPaindID))
BOOST_DESCRIBE_STRUCT(HousePaintDataHolder, (), (housePaintData))

/// Where a paint can go: a slot of the house's material in each of its versions, the nearest first.
enum class HousePaintMaterialLodType { Lod1, Lod2, Lod3, Lod4 };
struct HousePaintLodMaterialIndex {
    int materiaIndex = 0;
    HousePaintMaterialLodType type = HousePaintMaterialLodType::Lod1;
};
struct HousePaintMaterialIndexSetting {
    int materialID = 0, selectedPaintID = 0;
    bool insideWall = false, outsideWall = false, ground = false;
    std::vector<HousePaintLodMaterialIndex> housePaintMaterialIndexData;
};
BOOST_DESCRIBE_ENUM(HousePaintMaterialLodType, Lod1, Lod2, Lod3, Lod4)
BOOST_DESCRIBE_STRUCT(HousePaintLodMaterialIndex, (), (materiaIndex, type))
BOOST_DESCRIBE_STRUCT(HousePaintMaterialIndexSetting, (),
                      (materialID, selectedPaintID, insideWall, outsideWall, ground, housePaintMaterialIndexData))

}  // namespace office
