/*
 * Turns the build type of a portable thing into the areas it may be placed on, once, when it is
 * created.
 */
#include "office/displays/PortableObject.h"

#include "engine/data/describe.h"

namespace office {

using shopfloor::buildArea;

REGISTER_COMPONENT(PortableObject)

void PortableObject::WhenCreated() {
    // The base goes first, so the areas chosen below replace what it may have set.
    Placeable::WhenCreated();
    switch (buildType) {
        case BuildType::Ground:
            buildAreas = {buildArea::OfficeFloor};
            break;
        case BuildType::OnTable:
            buildAreas = {buildArea::OfficeTable};
            break;
        case BuildType::GroundAndOnTable:
            buildAreas = {buildArea::OfficeFloor, buildArea::OfficeTable};
            break;
        case BuildType::Terrain:
            buildAreas.clear();
            break;
    }
}

}  // namespace office
