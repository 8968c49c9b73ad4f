#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "engine/text/Texts.h"
#include "engine/ui/UiImage.h"
#include "office/building/OfficeDesignSettings.h"

namespace office {

/// When cars are raced for money.
struct RaceSettings {
    std::vector<int> normalRaceDays;  // of the week, 0..6: WorldManager::GetDaysID

    bool HasRaceToday(int dayID) const;
};
BOOST_DESCRIBE_STRUCT(RaceSettings, (), (normalRaceDays))

/// An accountant of the office.
struct OfficeWorker {
    int ID = 0;
    int dailyTaxValue = 0;     // per cent
    int dailySalaryPrice = 0;  // dollars
};
BOOST_DESCRIBE_STRUCT(OfficeWorker, (), (ID, dailyTaxValue, dailySalaryPrice))

struct OfficeWorkerHolder {
    std::vector<OfficeWorker> accountants;  // at least one

    const OfficeWorker& GetAccountant(int id) const;  // the first one when there is none of this id
};
BOOST_DESCRIBE_STRUCT(OfficeWorkerHolder, (), (accountants))

/// Something that turns up in old houses.
struct ItemInfoClass {
    engine::TextEntry itemName, itemDescription;
    std::string itemSprite;  // a picture
    float itemPercent = 0;   // how often
    int itemPrices = 0;      // dollars
};
BOOST_DESCRIBE_STRUCT(ItemInfoClass, (), (itemName, itemDescription, itemSprite, itemPercent, itemPrices))

/// Values of offices, houses and the computer's desktop. Not core::GameSettings, which are those of the program. They
/// stand in data/assets/office.json.
class GameSettings : public core::SingletonScriptableObject<GameSettings> {
public:
    /// Pictures for the desktop of the computer and the tablet. Players choose by number, so add new ones at the end.
    std::vector<std::string> wallPapers;
    /// Which of them the player has chosen for the computer, or for the tablet. Null without a player's record.
    static int* WallpaperIndex(bool isComputer);
    static void ShowWallpaper(engine::UiImage& desktop, bool isComputer);
    RaceSettings raceSettings;
    std::vector<engine::Ref<engine::Template>> tabkablePeoplePrefabs;  // who may sell a house
    OfficeWorkerHolder officeWorkersHolder;
    OfficeDesignSettings officeDesignSettings;
    std::vector<ItemInfoClass> itemSlotDatas;

private:
    BOOST_DESCRIBE_CLASS(GameSettings, (core::SingletonScriptableObjectBase),
                         (wallPapers, raceSettings, tabkablePeoplePrefabs, officeWorkersHolder, officeDesignSettings,
                          itemSlotDatas),
                         (), ())
};

}  // namespace office
