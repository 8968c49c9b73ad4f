#pragma once

#include "engine/navigation/NavPath.h"
#include "engine/object/Component.h"

namespace engine {

/// Walks its object along paths, keeps it on the ground and off the furniture. Walkers don't push each other, but they
/// step round the player. It moves before each frame's EachFrame.
class NavAgent final : public Component {
public:
    /// Sets out for a place, or as near to it as one can get; true when a path leads all the way.
    bool SetDestination(Vec3 destination);
    /// Follows a path that was found before.
    void SetPath(const NavPath& newPath);
    const NavPath& Path() const { return path; }
    bool HasPath() const { return next < path.corners.size(); }  // false again when it is there
    void ResetPath();                                            // stops

    Vec3 Velocity() const { return velocity; }  // metres a second
    float RemainingDistance() const;            // along the path; 0 without one
    Vec3 SteeringTarget() const;                // the next corner; its own place without a path

    /// Puts it on the walkable place nearest to `place`, without a path. False when there is none within 2 m.
    bool Warp(Vec3 place);

    float speed = 3.5f;          // metres a second
    float acceleration = 8;      // metres a second squared
    float angularSpeed = 120;    // degrees a second
    float stoppingDistance = 0;  // it slows down to halt this far from the end
    bool movesBody = true;       // false: only Velocity says where it would go
    bool turnsBody = true;       // false: someone else lets it look where it goes

    static inline Ref<Transform> player;  // whom all of them step round

private:
    friend class Navigation;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;
    void SetOut();
    Vec3 StepAside(Vec3 place, Vec3 way);
    static void Reconsider(const std::vector<Bounds>& taken);  // ground that is no longer free

    NavPath path;
    std::size_t next = 0;  // the corner that it walks to
    float pace = 0;
    Vec3 velocity{0};
    bool blocked = false;  // something was put in its way
    bool strayed = false;  // from its path, round the player

    BOOST_DESCRIBE_CLASS(NavAgent, (Component),
                         (ResetPath, speed, acceleration, angularSpeed, stoppingDistance, movesBody, turnsBody), (), ())
};

}  // namespace engine
