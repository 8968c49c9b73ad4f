#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/ui/Phrase.h"

#include <list>

namespace race {

/// What the player asks for a game at tables of one kind.
struct TableSaveData {
    int tableFurnitureSpecialId = 0;
    float playPrice_PlayerEntered = 0;  // dollars

    float AvaragePrice() const;  // what others ask
    /// Customers refuse to pay it.
    bool IsExpensivePrice() const { return playPrice_PlayerEntered >= AvaragePrice() * 1.15f; }

    BOOST_DESCRIBE_CLASS(TableSaveData, (), (tableFurnitureSpecialId, playPrice_PlayerEntered), (), ())
};

/// A kind of races that the shop holds. Customers have to have played often enough for it.
struct EventFormatData {
    std::string eventName;  // its key, too
    int requiredUnlockCount = 0;
    float avaragePlayPrice = 0;  // dollars a race
    float cost = 0;              // dollars a day

    bool IsUnlocked() const { return CurrentUnlockCount() >= requiredUnlockCount; }
    static int CurrentUnlockCount();  // games that customers have played at tables, ever
    engine::Phrase Name() const { return engine::Phrase::Entry("Computer/" + eventName); }
    engine::Phrase GetPozitiveInfoText() const {
        return engine::Phrase::Entry("Computer/formatUp", {{"format", Name()}});
    }
    engine::Phrase GetNegaiveInfoText() const {
        return engine::Phrase::Entry("Computer/formatDown", {{"format", Name()}});
    }

    BOOST_DESCRIBE_CLASS(EventFormatData, (), (eventName, requiredUnlockCount, avaragePlayPrice, cost), (), ())
};

/// What games at the shop's tables cost, and by which rules they are played.
class RaceEventsManager : public core::wyrmgate::Singleton<RaceEventsManager>,
                          public core::ISaveableComponent,
                          public core::ISaveableManager {
public:
    std::vector<EventFormatData> formatDataList;
    float playPrice_PlayerEntered = 0;  // of the whole shop, as the race club shows it

    /// The record of a kind of table, until another game is loaded. A new one asks what others ask.
    TableSaveData& GetTableSaveData(int furnitureSpecialId);

    const EventFormatData& SelectedFormatData() const;  // the first one when nothing is chosen
    void SelectNewFormat(const EventFormatData& format) { selectedFormatSpecialId = format.eventName; }
    /// For the developer console: customers have played as often as the next kind of races asks for.
    void UnlockNextFormat();

    SaveList SaveMembers() override { return {raceTableSaveDataLis}; }
    void LoadMembers(const SaveList& members) override;

private:
    std::list<TableSaveData> raceTableSaveDataLis;
    std::string selectedFormatSpecialId;

    BOOST_DESCRIBE_CLASS(RaceEventsManager, (engine::Component),
                         (formatDataList, playPrice_PlayerEntered, selectedFormatSpecialId, UnlockNextFormat), (), ())
};

}  // namespace race
