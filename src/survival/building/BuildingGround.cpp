#include "survival/building/BuildingGround.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(BuildingGround)

static std::vector<const BuildingGround*> grounds;

void BuildingGround::WhenEnabled() { grounds.push_back(this); }
void BuildingGround::WhenDisabled() { std::erase(grounds, this); }

bool BuildingGround::Has(Vec3 place, float around) const {
    const Vec3 own = glm::abs(GetTransform().PointToLocal(place));
    return own.x <= m_Size.x / 2 + around && own.z <= m_Size.y / 2 + around;
}

bool BuildingGround::IsNear(Vec3 place) {
    return std::any_of(grounds.begin(), grounds.end(),
                       [&](const BuildingGround* one) { return one->Has(place, 2.5f); });
}

bool BuildingGround::Holds(const Buildable& thing) {
    const Bounds form = thing.Form();
    const auto holds = [&](const BuildingGround* ground) {
        if (!ground->m_ForStructures && thing.m_BuildableType == BuildableType::SocketBased) return false;
        for (const float x : {form.min.x, form.max.x})
            for (const float z : {form.min.z, form.max.z})
                if (!ground->Has(thing.GetTransform().PointToWorld({x, form.min.y, z}))) return false;
        return true;
    };
    return std::any_of(grounds.begin(), grounds.end(), holds);
}

}  // namespace survival
