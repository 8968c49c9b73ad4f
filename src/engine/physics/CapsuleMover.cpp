#include "engine/physics/CapsuleMover.h"

#include "engine/data/describe.h"
#include "engine/object/World.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(CapsuleMover)

namespace {

constexpr float hair = 1e-4f;  // metres; differences below this are none, so that standing still is perfectly still

/// One move. The capsule keeps the distance `skin` from everything. The outer half of the skin is soft: what it would
/// only brush there, such as the seam between two slabs of a floor, doesn't count as being in the way.
class Walk {
public:
    using Contacts = std::vector<CapsuleMover::Contact>;

    Walk(CapsuleMover& mover, float skin, Vec3 way);
    void Stride(Vec3 way);

    Vec3 feet;
    int touched;
    Contacts above, beside, below;

private:
    struct Obstacle {
        Form form;
        Bounds bounds;
        Collider* collider;
        bool loose;  // can be pushed away, so it may lean on the capsule without shoving it
    };
    struct Hit {
        float distance;
        Vec3 point, normal, face;
        Collider* collider;
        bool loose;
    };

    Vec3 Low() const { return feet + up * radius; }
    Vec3 High() const { return feet + up * (height - radius); }

    void GetOutOfTheWay();
    std::optional<Hit> Cast(Vec3 direction, float distance) const;
    bool CanStandOn(const Hit& hit) const;
    void Rise(float distance);
    float Sideways(Vec3 way, Contacts& contacts);
    bool StepUp(Vec3 way, float otherwise);
    void Sink(float distance, std::optional<float> walked);
    void Land(const Hit& ground);

    CapsuleMover& mover;
    const float radius, height, skin;
    const float gentle;  // the upward part of a normal from which on it can stand
    std::vector<Obstacle> obstacles;
};

void Add(Walk::Contacts& contacts, const CapsuleMover::Contact& contact) {
    std::erase_if(contacts, [&](const auto& c) { return c.collider == contact.collider; });
    contacts.push_back(contact);
}

/// The flattest face of a form that a point on its surface belongs to: for the edge of a step, its top.
Vec3 FaceAt(const Form& form, Vec3 point, Vec3 normal) {
    if (form.kind == Form::Kind::Triangle) {
        const Vec3 face = Normalized(form.Face());
        return glm::dot(face, normal) < 0 ? -face : face;
    }
    if (form.kind != Form::Kind::Box && form.kind != Form::Kind::Cylinder) return normal;
    const Vec3 local = (point - form.center) * form.axes;
    Vec3 best = normal;
    for (int i = 0; i < 3; ++i) {
        if (form.kind == Form::Kind::Cylinder && i != 1) continue;
        const Vec3 face = local[i] < 0 ? -form.axes[i] : form.axes[i];
        if (form.half[i] - std::abs(local[i]) < 1e-3f && face.y > best.y) best = face;
    }
    return best;
}

Walk::Walk(CapsuleMover& mover, float skin, Vec3 way)
    : feet(mover.GetTransform().Position()),
      touched(mover.LastTouched() & CapsuleMover::Below),
      mover(mover),
      radius(mover.Radius()),
      height(std::max(mover.Height(), 2 * radius)),
      skin(skin),
      gentle(std::cos(glm::radians(mover.slopeLimit))) {
    const Vec3 reach{radius + 2 * skin + 2 * glm::length(way) + mover.stepHeight};
    const Bounds area{Low() - reach, High() + reach};
    const LayerMask layers{Layers::CollisionMask(mover.Object().Layer())};
    PhysicsWorld& physics = PhysicsWorld::Get();
    physics.ForEachIn(area, layers, Triggers::Without, [&](Collider& collider, const Collider::Placed& placed) {
        if (collider.GetTransform().IsChildOf(mover.GetTransform()) || !physics.MayTouch(mover, collider)) return;
        const bool loose = placed.body && !placed.body->IsKinematic();
        placed.ForEachForm(area, [&](const Form& form, int) {
            const Bounds bounds = form.GetBounds();
            if (bounds.Touches(area)) obstacles.push_back({form, bounds, &collider, loose});
        });
    });
    GetOutOfTheWay();
}

/// Out of what has moved into the capsule since the last move, such as a rising platform. Where it is squeezed from
/// both sides and would only wriggle, it stays.
void Walk::GetOutOfTheWay() {
    const Vec3 start = feet;
    float atFirst = 0, deepest = 0;
    for (int round = 0; round < 8; ++round) {
        deepest = hair;
        Vec3 out{0};
        for (const Obstacle& obstacle : obstacles) {
            if (obstacle.loose || !obstacle.bounds.Touches({Low() - radius - skin, High() + radius + skin})) continue;
            const Nearness near = Nearest(obstacle.form, Low(), High());
            const float depth = radius + skin / 2 - near.distance;
            if (depth <= deepest) continue;
            deepest = depth;
            out = near.normal.y >= gentle ? up * (depth / near.normal.y) : near.normal * depth;
        }
        if (out == Vec3(0)) return;
        if (round == 0) atFirst = deepest;
        feet += out;
    }
    if (deepest > atFirst / 2) feet = start;
}

std::optional<Walk::Hit> Walk::Cast(Vec3 direction, float distance) const {
    std::optional<Hit> first;
    const Vec3 size{radius + skin};
    Bounds swept{Low() - size, High() + size};
    swept.Include(Bounds{swept.min + direction * distance, swept.max + direction * distance});
    for (const Obstacle& obstacle : obstacles) {
        if (!swept.Touches(obstacle.bounds)) continue;
        const auto met = Sweep(obstacle.form, Low(), High(), radius + skin, direction, distance);
        if (!met || (first && met->distance > first->distance + hair)) continue;
        if (!Sweep(obstacle.form, Low(), High(), radius + skin / 2, direction, distance + 1)) continue;  // a brush
        const Vec3 face = FaceAt(obstacle.form, met->point, met->normal);
        if (first && met->distance > first->distance - hair && face.y <= first->face.y) continue;
        first = Hit{met->distance, met->point, met->normal, face, obstacle.collider, obstacle.loose};
    }
    return first;
}

/// The round end of the capsule stands on the edge of a step as on its top, as long as the next floor isn't far below.
/// Beyond the edge of a precipice it slips off.
bool Walk::CanStandOn(const Hit& hit) const {
    if (hit.normal.y >= gentle) return true;
    if (hit.normal.y <= 0 || hit.face.y < gentle) return false;
    const Ray down{Low(), -up};
    return std::any_of(obstacles.begin(), obstacles.end(), [&](const Obstacle& obstacle) {
        return CastRay(obstacle.form, down, radius + mover.stepHeight + 2 * skin).has_value();
    });
}

void Walk::Rise(float distance) {
    const auto hit = Cast(up, distance);
    feet.y += hit ? hit->distance : distance;
    if (!hit) return;
    touched |= CapsuleMover::Above;
    Add(above, {hit->collider, hit->point, hit->face, up});
}

/// The part of a level way that no wall forbids: straight on, or along the wall that lets it get farthest.
Vec3 Along(const std::vector<Vec3>& walls, Vec3 way) {
    const auto isFree = [&](Vec3 v) {
        return std::all_of(walls.begin(), walls.end(),
                           [&](Vec3 wall) { return glm::dot(wall, v) >= -1e-4f * glm::length(way); });
    };
    if (isFree(way)) return way;
    Vec3 best{0};
    for (const Vec3& wall : walls) {
        const Vec3 slid = way - wall * glm::dot(wall, way);
        if (glm::dot(slid, slid) > glm::dot(best, best) && isFree(slid)) best = slid;
    }
    return best;
}

/// Level, up gentle slopes and along walls; steep slopes count as walls. Says how far it got towards where it wanted.
float Walk::Sideways(Vec3 way, Contacts& contacts) {
    const Vec3 start = feet;
    std::vector<Vec3> walls, slopes;
    float left = 1;
    for (int round = 0; round < 8 && left > 1e-3f; ++round) {
        const Vec3 level = Along(walls, way * left);
        if (glm::length(level) < 1e-6f) break;
        float rise = 0;
        Vec3 slope = up;
        for (const Vec3& one : slopes)
            if (const float climb = -glm::dot(one, level) / one.y; climb > rise) {
                rise = climb;
                slope = one;
            }
        const Vec3 step = level + up * rise;
        const float length = glm::length(step);
        const Vec3 direction = step / length;
        const auto hit = Cast(direction, length);
        feet += direction * (hit ? hit->distance : length);
        if (!hit) break;
        left *= 1 - hit->distance / length;
        if (hit->normal.y >= gentle) {
            slopes.push_back(hit->normal);
            continue;
        }
        // A ceiling that comes down on a slope that goes up blocks the way like a wall across it.
        Vec3 wall = hit->normal.y < 0 ? hit->normal - slope * (hit->normal.y / slope.y) : hit->normal;
        wall = Normalized({wall.x, 0, wall.z});
        if (wall == Vec3(0)) break;
        walls.push_back(wall);
        Add(contacts, {hit->collider, hit->point, hit->face, direction});
    }
    return glm::dot(feet - start, Normalized(way));
}

/// Tries the same way from the height of a step. Stays there only if it gets farther and ends on ground to stand on;
/// what is loose is to be pushed, not climbed.
bool Walk::StepUp(Vec3 way, float otherwise) {
    const Vec3 before = feet;
    const auto ceiling = Cast(up, mover.stepHeight);
    feet.y += ceiling ? ceiling->distance : mover.stepHeight;
    Contacts contacts;
    if (Sideways(way, contacts) > otherwise + hair) {
        const float climbed = feet.y - before.y;
        const auto ground = Cast(-up, climbed);
        feet.y -= ground ? ground->distance : climbed;
        if (!ground || (CanStandOn(*ground) && !ground->loose)) {
            for (const auto& contact : contacts) Add(beside, contact);
            return true;
        }
    }
    feet = before;
    return false;
}

/// The steepest way down that none of the faces forbids, for a fall of 1: along one of them or the crease of two. Zero
/// where they hold it.
Vec3 Downhill(const std::vector<Vec3>& faces) {
    Vec3 best{0};
    const auto consider = [&](Vec3 way) {
        const bool isFree =
            std::all_of(faces.begin(), faces.end(), [&](Vec3 face) { return glm::dot(face, way) >= -1e-4f; });
        if (isFree && way.y < best.y) best = way;
    };
    for (std::size_t i = 0; i < faces.size(); ++i) {
        consider(ProjectOnPlane(-up, faces[i]));
        for (std::size_t j = 0; j < i; ++j) {
            const Vec3 crease = Normalized(glm::cross(faces[i], faces[j]));
            consider(crease * -crease.y);
        }
    }
    return best.y < -0.05f ? best : Vec3(0);
}

/// Down to the ground, or as far as `distance`. It slides down what is too steep to stand on. One who `walked` so far
/// on the ground keeps to it where a gentle slope leads down, and begins to slide slowly.
void Walk::Sink(float distance, std::optional<float> walked) {
    std::vector<Vec3> steep;
    std::optional<Hit> ground;
    Vec3 way = -up * distance;
    for (int round = 0; round < 6; ++round) {
        const float length = glm::length(way);
        const Vec3 direction = steep.empty() ? -up : way / length;
        const auto hit = Cast(direction, length + hair);
        if (!hit) {
            feet += way;
            break;
        }
        const float gone = std::min(hit->distance, length);
        if (gone > hair) feet += direction * gone;
        steep.push_back(hit->normal);
        if (!ground || hit->normal.y > ground->normal.y) ground = hit;
        const Vec3 downhill = Downhill(steep);
        if (CanStandOn(*hit) || downhill == Vec3(0)) {
            Land(*ground);
            return;
        }
        touched |= CapsuleMover::Side;
        Add(beside, {hit->collider, hit->point, hit->face, direction});
        way = downhill * std::min(length - gone, walked ? *walked + 0.005f : length);
        if (glm::length(way) < hair) return;
    }
    if (!walked || ground) return;
    ground = Cast(-up, *walked);
    if (!ground || ground->normal.y < gentle) return;
    feet.y -= ground->distance;
    Land(*ground);
}

void Walk::Land(const Hit& ground) {
    touched |= CapsuleMover::Below;
    below = {{ground.collider, ground.point, ground.face, -up}};
}

void Walk::Stride(Vec3 way) {
    const bool walks = (touched & CapsuleMover::Below) && way.y <= 0;
    touched &= ~CapsuleMover::Below;
    below.clear();
    if (way.y > 0) Rise(way.y);
    const Vec3 level{way.x, 0, way.z}, before = feet;
    if (glm::length(level) > 1e-6f) {
        Contacts contacts;
        const float gone = Sideways(level, contacts);
        const Vec3 after = std::exchange(feet, before);
        const bool low = std::any_of(contacts.begin(), contacts.end(), [&](const auto& contact) {
            return contact.point.y < before.y + mover.stepHeight + skin;
        });
        if (!walks || !low || !StepUp(level, gone)) {
            feet = after;
            for (const auto& contact : contacts) Add(beside, contact);
        }
    }
    if (way.y <= 0)
        Sink(std::max(feet.y - before.y, 0.0f) - way.y, walks ? std::optional(glm::length(level)) : std::nullopt);
    if (!beside.empty()) touched |= CapsuleMover::Side;
}

}  // namespace

void CapsuleMover::Describe(Placed& form) const {
    form.upright = true;
    form.padding = skin;
    const float straight = std::max(height / 2 - radius, 0.0f);
    form.own.push_back({Form::Kind::Capsule, up * (radius + straight), glm::mat3(1), {radius, straight, 0}});
}

void CapsuleMover::SetHeight(float metres) {
    height = metres;
    Reshape();
}

int CapsuleMover::Move(Vec3 way) {
    if (!IsActiveAndEnabled()) return 0;
    const Vec3 start = GetTransform().Position();
    Walk walk(*this, skin, way);
    // Long ways are gone in strides, so that corners and steps are taken alike at any frame rate.
    const int strides = std::clamp(static_cast<int>(std::ceil(glm::length(Vec2(way.x, way.z)) / (radius / 2))), 1, 32);
    for (int i = 0; i < strides; ++i) walk.Stride(way / static_cast<float>(strides));
    touched = walk.touched;
    contacts = std::move(walk.above);
    contacts.insert(contacts.end(), walk.beside.begin(), walk.beside.end());
    contacts.insert(contacts.end(), walk.below.begin(), walk.below.end());
    if (walk.feet != start) GetTransform().SetPosition(walk.feet);
    velocity = Time::delta > 0 ? (walk.feet - start) / Time::delta : Vec3(0);
    return touched;
}

}  // namespace engine
