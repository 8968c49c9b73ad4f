#pragma once

#include "core/record/BrandsSaveHolder.h"
#include "core/record/CarPaintsSaveDataHolder.h"
#include "core/record/ProductsSaveDataHolder.h"
#include "core/record/TutorialData.h"
#include "engine/base/Money.h"
#include "engine/object/Event.h"

#include <optional>

namespace core {

/// All that a game knows of its player: money, level, prices, bought brands. Read Instance() afresh each time, for a
/// loaded game brings a record of its own, and listeners of its events have to come again then.
///
///     if (!PlayerDatabase::Instance()->TryBuy(engine::Money(price), true)) MessageDisplayerUI::ShowNotEnoughMoney();
///     PlayerDatabase::AddNewSkillPoint(5, {}, true);
class PlayerDatabase {
public:
    PlayerDatabase();  // of a new game

    /// None in the main menu.
    static PlayerDatabase* Instance();

    // Money. All changes go through these; `playSound` is for those who show them.
    engine::Money startMoney;   // given once, at the start of a game
    engine::Money money;        // below 0 when bills were taken that it didn't cover
    engine::Money ferrowMoney;  // gems
    /// A negative value spends, whether it is there or not.
    void UpdatePocketMoneyCount(engine::Money value, bool playSound);
    void UpdateFerrowMoneyCount(engine::Money value, bool playSound);
    /// False, and nothing changes, when there isn't enough. Telling the player is the caller's business.
    bool TryBuy(engine::Money price, bool playBuySound);
    bool TryBuyWithFerrowMoney(engine::Money price, bool playBuySound);

    engine::Event<bool, int> UpdatedPocketMoneyEvent;  // play a sound; the change in whole dollars
    engine::Event<bool, int> UpdatedFerrowMoneyEvent;

    // Experience, called skill points, counts from the start of each level.
    int level = 1;
    int skillPoint = 0;  // below 0 when the player lost more than there was
    int nextLevelSkillPoint = 0;
    int negativeXpCount = 0;  // losses today; whoever takes experience away counts them here
    /// `useMultiplier` makes it 1.3 times as much. What lies beyond the end of the level is lost.
    static void AddNewSkillPoint(int value, std::optional<engine::Color> color = {}, bool useMultiplier = false);
    static void SetLevel(int newLevel);
    /// Whether the player may lose experience once more today.
    bool CanAddNegativeXp(int totalDays) const;
    static void ResetOnNExtDay();

    static inline engine::Event<int, std::optional<engine::Color>> AddedNewSkillPoint;  // how much, and its colour
    static inline engine::Event<> OnLevelUp;

    // How many boxes may be opened: some each day, and extra ones that don't expire.
    int openableBoxCountInDay = 0;
    int openableBoxCount = 0;
    int GetOpenableBoxCount() const { return openableBoxCountInDay + openableBoxCount; }
    bool UnlimitedOpenableBoxCount() const { return openableBoxCount >= 5000; }
    void RemoveOpenableBoxCount();  // one; ask GetOpenableBoxCount first
    void AddOpenableBoxCount(int count);
    void OnNextDayStarted();
    static inline engine::Event<> OpenableBoxCountChanged;

    // What other parts of the game keep here.
    ProductsSaveDataHolder productsSaveDataHolder;
    BrandsSaveHolder brandsSaveHolder;
    CarPaintsSaveDataHolder carPaintsSaveData;
    float storeStarValue = 0;               // stars of the shop; with few of them customers pay less
    bool showAllRarity = false;             // every rarity comes out of boxes equally often
    bool cargoBoxArrivesAtStorage = false;  // deliveries go to the warehouse
    bool gameOpenedFirstTime = false;
    bool lastHudActiveStatus = true;  // whether the radar is shown
    int tabletWallpaperIndex = 0, computerWallpaperIndex = 0;
    TutorialData tutorialData;
    int bankMoney = 0, CreditScore = 0;
    bool haveCredit = false;
    std::vector<int> creditsData;

    int GenerateNextID() { return ++lastGeneratedID; }  // 1, 2, 3 ...

    /// Makes a new or loaded record fit for play: gives the start money once, and a record to each brand and product of
    /// the catalogue that has none.
    void CheckData();

private:
    void UpdateProductsSaveHolderList();

    int lastGeneratedID = 0;
    bool firstCheck = false;  // the start money was given

    BOOST_DESCRIBE_CLASS(PlayerDatabase, (),
                         (startMoney, money, ferrowMoney, level, skillPoint, nextLevelSkillPoint, negativeXpCount,
                          openableBoxCountInDay, openableBoxCount, productsSaveDataHolder, brandsSaveHolder,
                          carPaintsSaveData, storeStarValue, showAllRarity, cargoBoxArrivesAtStorage,
                          gameOpenedFirstTime, lastHudActiveStatus, tabletWallpaperIndex, computerWallpaperIndex,
                          tutorialData, bankMoney, CreditScore, haveCredit, creditsData),
                         (), (lastGeneratedID, firstCheck))
};

}  // namespace core
