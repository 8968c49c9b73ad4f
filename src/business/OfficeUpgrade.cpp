#include "business/OfficeUpgrade.h"

#include "core/record/ScriptableSaver.h"
#include "engine/data/describe.h"
#include "engine/navigation/NavGround.h"
#include "ui/FadeScreenUI.h"

#include <algorithm>

namespace business {

using namespace engine;

REGISTER_COMPONENT(OfficeUpgrade)

namespace {

void SetOpen(const Areas& part, bool open) {
    if (part.area) part.area->SetActive(!open);
    for (const auto& door : {part.door, part.door2, part.door3})
        if (door) door->Object().SetActive(!open);
    for (const auto& door : part.garageDoor)
        if (door) door->SetActive(!open);
    if (part.logo) part.logo->SetActive(open);
}

/// Gives whether any of them was closed before.
bool Open(const std::vector<Areas>& areas, int level) {
    bool isNew = false;
    for (std::size_t i = 0; i < areas.size() && static_cast<int>(i) < level; ++i) {
        isNew |= areas[i].area && areas[i].area->IsActive();
        SetOpen(areas[i], true);
    }
    return isNew;
}

/// A level from a saved game, which may have known more areas.
void Clamp(int& level, const std::vector<Areas>& areas) {
    level = std::clamp(level, 0, static_cast<int>(areas.size()));
}

}  // namespace

void OfficeUpgrade::WhenCreated() {
    Singleton::WhenCreated();
    core::ScriptableSaver::OnUnlockEverything.Add(this, &OfficeUpgrade::UpgradeAllAreas);
}

void OfficeUpgrade::RefreshUpgradeAreas() {
    const bool shopHasGrown = Open(shopAreas, shopAreaLevel),
               warehouseHasGrown = Open(warehouseAreas, warehouseAreaLevel);
    if (!shopHasGrown && !warehouseHasGrown) return;
    if (auto* ground = World::Get().FindFirst<NavGround>()) ground->Build();
}

void OfficeUpgrade::Upgrade(int& level, const std::vector<Areas>& areas) {
    if (level >= static_cast<int>(areas.size())) return;
    ++level;
    StopAllRoutines();
    StartRoutine(OpenBehindCover());
}

Routine OfficeUpgrade::OpenBehindCover() {
    constexpr float speed = 4;
    auto* cover = ui::FadeScreenUI::Instance();
    if (cover) {
        cover->Say(Phrase::Entry("Computer/building"));
        cover->Fade(true, 0, speed);
        co_await RealSeconds(0.2f);  // it is dark by then
    }
    RefreshUpgradeAreas();
    co_await RealSeconds(0.5f);  // until all that is new is drawn
    if (cover) cover->Fade(false, 0, speed, ui::FadeScreenUI::HideLoading);
}

void OfficeUpgrade::UpgradeAllAreas() {
    shopAreaLevel = std::max(shopAreaLevel, static_cast<int>(shopAreas.size()) - 1);
    warehouseAreaLevel = std::max(warehouseAreaLevel, static_cast<int>(warehouseAreas.size()) - 1);
    RefreshUpgradeAreas();
}

void OfficeUpgrade::AdminDownArea() {
    for (const Areas& part : shopAreas) SetOpen(part, false);
    RefreshUpgradeAreas();
}

void OfficeUpgrade::LoadMembers(const SaveList& members) {
    members.Read(warehouseAreaLevel, shopAreaLevel);
    Clamp(shopAreaLevel, shopAreas);
    Clamp(warehouseAreaLevel, warehouseAreas);
    RefreshUpgradeAreas();
}

}  // namespace business
