#pragma once
// Finding ways on foot. The ground of the scene is measured once into a mesh of walkable places (NavGround); a NavAgent
// walks on it, a NavObstacle is cut out of it for as long as it stands.

#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/navigation/NavPath.h"

#include <optional>

namespace engine {

class NavMesh;

/// Questions about where one can walk. They are answered at once, and see furniture where it stands now.
class Navigation {
public:
    /// Each end is taken to the walkable place nearest to it, up to 0.6 m aside and 1.2 m above or below. Who starts
    /// within new furniture is led out of it.
    static NavPath FindPath(Vec3 from, Vec3 to);
    /// The same into a path that is at hand; true only when it leads all the way. A stranger keeps out of private
    /// places while there is another way.
    static bool FindPath(Vec3 from, Vec3 to, NavPath& path, bool isStranger = false);
    /// The nearest walkable place within `distance` metres.
    static std::optional<Vec3> NearestPoint(Vec3 point, float distance);

    /// Whether a path leads all the way. Far cheaper than to find it.
    static bool CanReach(Vec3 from, Vec3 to);

    /// Whether one can walk from a place on the ground to one nearby without a turn.
    static bool IsStraight(Vec3 from, Vec3 to);

private:
    static NavMesh* Current();  // with all obstacles where they are now; null without ground
};

}  // namespace engine
