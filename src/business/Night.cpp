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
        constexpr float nearby = 1.2f;  // metres: no further than the walls
        const core::ObjectsManager& places = *core::ObjectsManager::Instance();
        const engine::Transform &usual = *places.NextDaySpawnPoint, &door = *places.NextDayDoorPoint;
        // Furniture may stand there now, or all around.
        const auto free = engine::Navigation::NearestPoint(usual.Position(), nearby);
        const bool leadsOut = free && engine::Navigation::CanReach(*free, door.Position());
        const engine::Vec3 feet = leadsOut ? engine::Vec3(free->x, usual.Position().y, free->z) : door.Position();
        player::Player::Module<player::CharacterControllerMotor>()->TeleportNew(
            feet, engine::ToEuler((leadsOut ? usual : door).Rotation()), true);
    });
    OnDailyReportClose.Raise();
    Try("a save", [] { engine::Ref(core::LevelManager::Instance())->SaveGame(); });
}

}  // namespace business
