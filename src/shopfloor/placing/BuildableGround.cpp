#include "shopfloor/placing/BuildableGround.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace shopfloor {

REGISTER_COMPONENT(BuildableGround)

namespace {
bool Has(const std::vector<buildArea>& areas, buildArea area) { return std::ranges::find(areas, area) != areas.end(); }
}  // namespace

bool BuildableGround::Suits(const std::vector<buildArea>& suitable) const {
    if (Has(buildAreas, buildArea::None) || Has(buildAreas, buildArea::CantBuildArea)) return false;
    return suitable.empty() || std::ranges::all_of(buildAreas, [&](buildArea area) { return Has(suitable, area); });
}

bool BuildableGround::IsWall() const { return Has(buildAreas, buildArea::Wall); }

}  // namespace shopfloor
