#include "business/Night.h"

#include "business/LinnetReports.h"
#include "business/RentInvoicesManager.h"
#include "core/GAFerrow.h"
#include "core/ObjectsManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"
#include "ui/TutorialGuide.h"
#include "world/day/WorldManager.h"

namespace business {

using world::WorldManager;

namespace {

template <class F>
void Try(const char* what, F step) {
    try {
        step();
    } catch (const std::exception& failure) {
        engine::LogError("The next day begins without ", what, ": ", failure.what());
    }
}

}  // namespace

void Night::Pass() {
    Try("its bills", [] {
        engine::Ref<RentInvoicesManager> bills = RentInvoicesManager::Instance();
        for (const PaymentsData& bill : bills->paymentsDataHolder.payments) bills->PayOverdueInvoices(bill.paymentType);
    });
    // Before anybody hears of the morning, for what they book then belongs to the new day.
    Try("empty counters", [] { LinnetReports::ResetCustomerReportDatas(); });
    Try("its record", [] { core::PlayerDatabase::ResetOnNExtDay(); });
    const engine::Ref<WorldManager> clock = WorldManager::Instance();
    Try("its clock", [&] { clock->StartNextDay(); });
    Try("what was learned",
        [] { ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::NextDayStarted); });
    core::GAFerrow::SendEvent("DayUp-" + std::to_string(clock->totalDays));
}

void Night::WakeUp() {
    Try("the player in their place", [] {
        const engine::Transform& place = *core::ObjectsManager::Instance()->NextDaySpawnPoint;
        engine::Vec3 feet = place.Position();
        // Furniture may stand there now.
        if (const auto free = engine::Navigation::NearestPoint(feet, 3)) feet = {free->x, feet.y, free->z};
        player::Player::Module<player::CharacterControllerMotor>()->TeleportNew(feet, engine::ToEuler(place.Rotation()),
                                                                                true);
    });
    OnDailyReportClose.Raise();
    Try("a save", [] { engine::Ref(core::LevelManager::Instance())->SaveGame(); });
}

}  // namespace business
