#pragma once

#include "engine/navigation/NavPath.h"
#include "engine/object/Component.h"

namespace engine {

struct Passer;

/// Walks its object along paths, keeps it on the ground and off the furniture. Walkers go round each other and the
/// player, and step aside for whoever comes close; one whose goal is taken stops beside it. A player who doesn't make
/// way for some seconds is walked through. It moves before each frame's EachFrame.
class NavAgent final : public Component {
public:
    /// Sets out for a place, or as near to it as one can get; true when a path leads all the way. It looks for its way
    /// anew whenever the ground has changed.
    bool SetDestination(Vec3 destination);
    const NavPath& Path() const { return path; }
    bool HasPath() const { return next < path.corners.size(); }  // false again when it is there
    void ResetPath();                                            // stops

    Vec3 Velocity() const { return velocity; }  // metres a second
    float RemainingDistance() const;            // along the path; 0 without one
    Vec3 SteeringTarget() const;                // the next corner; its own place without a path
    Vec3 PlaceAhead(float distance) const;      // where it will be so many metres on

    /// Puts it on the walkable place nearest to `place`, without a path. False when there is none within 2 m.
    bool Warp(Vec3 place);

    float speed = 3.5f;          // metres a second
    float acceleration = 8;      // metres a second squared
    float angularSpeed = 120;    // degrees a second
    float stoppingDistance = 0;  // it slows down to halt this far from the end
    bool movesBody = true;       // false: only Velocity says where it would go
    bool turnsBody = true;       // false: someone else lets it look where it goes
    bool isStranger = false;     // keeps out of private places; see NavObstacle

    static const std::vector<NavAgent*>& All();  // that are switched on
    static inline Ref<Transform> player;

private:
    friend class Navigation;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;
    void SetOut();
    const std::vector<Passer>& Near() const;
    bool IsEndTaken(const std::vector<Passer>& near) const;
    Vec3 Advance(Vec3 place, float distance);
    Vec3 Walk(const std::vector<Passer>& near);
    void Stray();
    void TurnBody();
    void Rest();
    void LosePatience();
    static void ReconsiderAll();  // the ground has changed

    NavPath path;
    Vec3 goal{0};          // may lie beyond the end of the path
    std::size_t next = 0;  // the corner that it walks to
    Vec3 velocity{0};
    bool outdated = false;  // the ground has changed since
    bool strayed = false;   // from its path, round somebody
    double nextLook = 0;    // for a new path from where it strayed to
    float nearest = 1e9f;   // metres that were ever left
    float waiting = 0;      // seconds in which it hardly got on
    bool through = false;   // the player, until it is past

    BOOST_DESCRIBE_CLASS(NavAgent, (Component),
                         (ResetPath, speed, acceleration, angularSpeed, stoppingDistance, movesBody, turnsBody,
                          isStranger),
                         (), ())
};

}  // namespace engine
