#include "shopfloor/placing/BuildableController.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/time/Smooth.h"
#include "player/KeyboardUI.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/PackFurniture.h"
#include "shopfloor/furniture/FurnitureInfo.h"
#include "shopfloor/placing/BuildableGround.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/placing/PlaceableBorderLine.h"
#include "shopfloor/placing/PlaceableColliders.h"
#include "ui/MessageDisplayerUI.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using core::InputManager;
using ui::MobileInputTypes;

REGISTER_COMPONENT(BuildableController)

void BuildableController::WhenCreated() {
    ui::MobileInputListener::OnButtonPress.AddWhileEnabled(this, &BuildableController::Touched);
}
// Beginning and ending

namespace {
/// The player and loose things in the room that it takes up there, and where they are.
std::map<Collider*, Vec3> Inside(const Placeable& thing, Vec3 place, Quat turn) {
    std::map<Collider*, Vec3> inside;
    const Vec3 half = glm::max(thing.form.Size() / 2.0f - 0.01f, 0.002f);
    for (Collider* one : Physics::OverlapBox(place + turn * thing.form.Center(), half, turn,
                                             LayerMask::Of({"Player", "Carryable"}), Triggers::Without))
        inside[one] = one->GetTransform().Position();
    return inside;
}
}  // namespace

void BuildableController::StartBuildMove(Placeable& thing) {
    buildableObject = &thing;
    wasInside = Inside(thing, thing.GetTransform().Position(), thing.GetTransform().Rotation());
    F_ButtonLastDowntime = Time::now;
    movePos = thing.GetTransform().Position();
    // Turns are counted from whole steps of 30 degrees; a hair below one is that one.
    const float yaw = thing.GetTransform().EulerAngles().y;
    moveTurn = FromEuler({0, 30 * std::floor((yaw + 0.05f) / 30), 0});
    moveSpeed = thing.wallPlaceable_SnapRotation ? 10 : 6;
    OnPlaceableObjectMoveStart.Raise(&thing);
    if (auto* input = InputManager::Instance()) input->StopInput(core::PlayerActionType::Buildable, true);
    Input::TakeEscape(this, [this] { Cancel(); });
    ShowPrompts();
}

void BuildableController::End() {
    buildableObject = nullptr;
    F_ButtonLastDowntime = Time::now;
    Input::LeaveEscape(this);
    ShowPrompts();
}

void BuildableController::Place() {
    Placeable* thing = buildableObject;
    if (!thing || !thing->CanPlace) return;
    thing->GetTransform().SetPositionAndRotation(movePos, moveTurn);
    thing->OnPlace();
    End();
    OnPlaced.Raise();
    OnPlaceEnd.Raise(thing);
    if (auto* input = InputManager::Instance()) input->ResetInputs(true);
    if (!placeSound.Empty()) Sound::Play(placeSound);
}

std::vector<Collider*> BuildableController::InOldPlace() const {
    if (!buildableObject || IsFlat()) return {};
    const Placeable& thing = *buildableObject;
    std::vector<Collider*> others;
    for (const auto& [other, at] : Inside(thing, thing.LastPlacedPosition, FromEuler(thing.LastPlacedEuler))) {
        const auto before = wasInside.find(other);
        if (before == wasInside.end() || glm::distance(before->second, at) >= 0.05f) others.push_back(other);
    }
    return others;
}

void BuildableController::Cancel() {
    Placeable* thing = buildableObject;
    if (!thing || !thing->HasLastPosition) return;
    const std::vector<Collider*> others = InOldPlace();
    for (Collider* other : others)
        if (other->GetComponentInParent<player::Player>()) {  // who would be caught in it
            inTheWay = other;
            return SayWhatIsInTheWay();
        }
    movePos = thing->LastPlacedPosition;
    moveTurn = FromEuler(thing->LastPlacedEuler);
    thing->CanPlace = true;  // it stood there before
    Place();
    // A carton that fell from it or was pushed there is set aside, or it would be flung away.
    for (Collider* other : others)
        if (auto* carton = other->GetComponentInParent<Carryable>(); carton && !carton->isInStorageShelf)
            carton->StandUpright(StandingPlace(carton->GetTransform(), GetCharacter()->GetTransform()));
}

void BuildableController::CarryStart() {
    Placeable* thing = buildableObject;
    auto* arms = GetModule<CarryController>();
    if (!thing || !arms || !thing->CanCarry()) return;
    thing->PlaceableCancel();
    thing->HasLastPosition = false;
    End();
    OnPlaceableCancel.Raise();
    OnPlaceEnd.Raise(thing);
    thing->carryable->Carry(*arms);
}

void BuildableController::RotateInput(float notches) {
    moveTurn = moveTurn * AngleAxis(rotateSpeed * notches * Time::step, up);
}

// Each frame

void BuildableController::EachFrame() {
    const InputManager* input = InputManager::Instance();
    if (!buildableObject || !input) return;
    if (input->GamePaused) {
        // The click that closes a screen doesn't put it down, nor does a second, unhurried one.
        constexpr double rest = 0.4;  // seconds, on top of the pause between keys
        F_ButtonLastDowntime = Time::now + rest;
        return;
    }
    if (const float wheel = Input::Wheel().y; wheel != 0) {
        RotateInput(wheel > 0 ? 1.0f : -1.0f);
        Sound::Play("craft/turn");
    }
    Follow();
    ReadKeys();
}

void BuildableController::ReadKeys() {
    constexpr float pause = 0.3f;  // seconds from one key to the next
    if (!Time::Reached(F_ButtonLastDowntime + pause)) return;
    const auto pressed = [](InputKeyType type) {
        return Input::WentDown(InputManager::Instance()->GetInputKeycodeByType(type));
    };
    if (pressed(InputKeyType::PlaceableModePlace)) {
        if (buildableObject->CanPlace) Place();
        else SayWhatIsInTheWay();
    } else if (pressed(InputKeyType::StartPlaceModeAndCarryButton)) {
        CarryStart();
    }
}

namespace {
/// How far it reaches from its own place into a direction.
float Reach(const Bounds& form, Quat turn, Vec3 direction) {
    const Vec3 own = glm::inverse(turn) * direction;
    return glm::dot(form.Center(), own) + glm::dot(form.Size() / 2.0f, glm::abs(own));
}
}  // namespace

std::optional<BuildableController::Spot> BuildableController::LookForSpot() {
    const Placeable& thing = *buildableObject;
    const Transform& eye = *GetCharacter()->ViewTransform();
    auto hit = Physics::Raycast({eye.Position(), eye.Forward()}, rayDistance, placeableMask, Triggers::Without);
    constexpr float near = 3;  // metres ahead, while the player looks into the distance
    if (!hit)
        hit = Physics::Raycast({eye.Position() + GetCharacter()->GetTransform().Forward() * near, -up}, rayDistance,
                               placeableMask, Triggers::Without);
    if (!hit) return {};
    auto* ground = hit->collider->GetComponent<BuildableGround>();
    Vec3 point = hit->point;
    constexpr float steep = 0.7f;
    if (hit->normal.y < -steep) return {};  // the ceiling
    if (hit->normal.y < steep) {
        const Vec3 out = glm::normalize(hit->normal * Vec3(1, 0, 1));
        if (thing.wallPlaceable_SnapRotation) moveTurn = LookRotation(out);
        const bool hangs = ground && ground->IsWall() && !thing.buildAreas.empty() && ground->Suits(thing.buildAreas);
        if (hangs) return Spot{point, ground};
        // On the ground before it, as close as it gets.
        point += out * (Reach(thing.form, moveTurn, -out) + 0.01f);
        hit = Physics::Raycast({point, -up}, rayDistance, placeableMask, Triggers::Without);
        if (!hit) return {};
        return Spot{hit->point, hit->collider->GetComponent<BuildableGround>()};
    }
    if (thing.gridSystem)
        for (const int axis : {0, 2}) point[axis] = std::nearbyint(point[axis] / thing.gridSize) * thing.gridSize;
    if (ground && ground->snapToThisPivot && thing.snapToPivotSystem) point = ground->GetTransform().Position();
    return Spot{point, ground};
}

/// Flush with the nearest neighbour of its kind, in the middle of the side that faces the point.
std::optional<Vec3> BuildableController::TrySnap(Vec3 point) const {
    const Placeable& thing = *buildableObject;
    if (!thing.placeableBorderLine || thing.placeableBorderLine->snapType == SnapType::None) return {};
    constexpr float pull = 0.12f;  // metres between two that still join
    const Vec3 middle = moveTurn * thing.form.Center();
    const BoxCollider* neighbour = nullptr;
    float nearest = 1e9f;
    for (const Collider* other : Physics::OverlapBox(point + middle, thing.form.Size() / 2.0f + Vec3(pull, 0, pull),
                                                     moveTurn, LayerMask::Of({"PlacementPreview"}), Triggers::With)) {
        const auto* line = other->GetComponent<PlaceableBorderLine>();
        if (!line || line->snapType != thing.placeableBorderLine->snapType) continue;
        const float distance = glm::distance(line->GetTransform().PointToWorld(line->Box().Center()), point + middle);
        if (distance >= nearest) continue;
        nearest = distance;
        neighbour = &line->Box();
    }
    if (!neighbour) return {};

    const Transform& side = neighbour->GetTransform();
    const Vec3 from = side.PointToWorld(neighbour->Center());
    const Vec3 way = point + middle - from;
    const float right = glm::dot(way, side.Right()), ahead = glm::dot(way, side.Forward());
    const Vec3 axis = std::abs(right) > std::abs(ahead) ? side.Right() * (right > 0 ? 1.0f : -1.0f)
                                                        : side.Forward() * (ahead > 0 ? 1.0f : -1.0f);
    const auto extent = [&](Vec3 size, Vec3 x, Vec3 z) {
        return size.x * std::abs(glm::dot(axis, x)) + size.z * std::abs(glm::dot(axis, z));
    };
    const float distance = (extent(neighbour->Size(), side.Right(), side.Forward()) +
                            extent(thing.form.Size(), moveTurn * engine::right, moveTurn * forward)) /
                           2;
    Vec3 place = from + axis * distance - middle;
    place.y = side.Position().y;
    return place;
}

namespace {
constexpr float flat = 0.03f;  // metres: furniture stands on rugs and half beside them, and rugs go below it
}

bool BuildableController::IsFlat() const { return buildableObject->form.max.y < flat; }

LayerMask BuildableController::Obstacles() const {
    return IsFlat() ? obstacleMask.Without(LayerMask::Of({"Player", "Furniture", "Interactable", "Carryable"}))
                    : obstacleMask;
}

/// Whether something is in the way where it stands at this moment. What it stands on isn't.
bool BuildableController::CheckHitObstacles(const BuildableGround* ground) {
    inTheWay = nullptr;
    const Placeable& thing = *buildableObject;
    for (const auto& probe : thing.requiredColliderEnter)
        if (probe && !probe->HasTrigger()) return true;
    const Transform& transform = thing.GetTransform();
    Bounds form = thing.form;
    if (!IsFlat()) form.min.y += flat;
    const Vec3 middle = transform.PointToWorld(form.Center());
    const Vec3 half = glm::max(form.Size() / 2.0f - 0.01f, 0.002f);  // neighbours may touch
    std::array<Ref<Collider>, 30> found;
    if (Physics::OverlapBox(middle, half, transform.Rotation(), found, Obstacles(), Triggers::Without) > 0) {
        inTheWay = found.front();
        return true;
    }

    // Boxes may stand in doors and on tables; furniture leaves each other room.
    if (!thing.placeableBorderLine || IsFlat()) return false;
    const std::size_t count = Physics::OverlapBox(middle, half, transform.Rotation(), found,
                                                  LayerMask::Of({"PlacementPreview"}), Triggers::With);
    const Placeable* below = ground ? ground->GetComponent<Placeable>() : nullptr;
    const auto end = found.begin() + std::ptrdiff_t(count);
    const auto outline = std::find_if(found.begin(), end, [&](const Ref<Collider>& one) {
        return !below || one->GetComponentInParent<Placeable>() != below;
    });
    if (outline != end) inTheWay = *outline;
    return outline != end;
}

void BuildableController::SayWhatIsInTheWay() const {
    Sound::Play("craft/refuse");
    const auto* piece = inTheWay ? inTheWay->GetComponentInParent<FurnitureInfo>(true) : nullptr;
    const core::FurnitureData* known = piece ? piece->Furniture() : nullptr;
    const auto isOn = [this](const char* layer) { return LayerMask::Of({layer}).Has(inTheWay->Object().Layer()); };
    const bool isCarton = inTheWay && inTheWay->GetComponentInParent<Openable>();  // and no paint roller
    const Phrase what = !inTheWay                       ? Phrase()
                        : known                         ? Phrase(known->name)
                        : isOn("Player")                ? Phrase::Entry("Placing/you")
                        : isCarton                      ? Phrase::Entry("Placing/carton")
                        : isOn("Wall") || isOn("Glass") ? Phrase::Entry("Placing/wall")
                        : isOn("PlacementPreview")      ? Phrase::Entry("Placing/door")
                                                        : Phrase::Entry("Placing/something");
    const Phrase why =
        inTheWay ? Phrase::Entry("Placing/inTheWay", {{"thing", what}}) : Phrase::Entry("Placing/notHere");
    ui::MessageDisplayerUI::ShowMessage_Center(why.Now(), false, ui::MessageDisplayerColorType::Red, true);
}

/// Pushes it away from what its sides run into, so that it slides along walls, and leaves room for who uses it.
Vec3 BuildableController::KeepClear(Vec3 point) const {
    const Bounds& form = buildableObject->form;
    const LayerMask solid = Obstacles().Without(LayerMask::Of({"Player"}));
    for (const Vec3 side : {right, -right, forward, -forward}) {
        const Vec3 way = moveTurn * side;
        const float half = glm::dot(form.Size() / 2.0f, glm::abs(side));
        const auto hit = Physics::Raycast({point + moveTurn * form.Center(), way}, half, solid, Triggers::Without);
        if (hit) point -= way * (half - hit->distance + 0.01f);
    }
    constexpr float body = 0.25f;  // half of whoever stands there
    const Transform& transform = buildableObject->GetTransform();
    for (const Ref<Transform>& user : buildableObject->usedFrom) {
        const Vec3 own = (transform.PointToLocal(user->Position()) - form.Center()) * Vec3(1, 0, 1);
        const Vec3 way = moveTurn * glm::normalize(own);
        const float room = glm::length(own) + body;
        const auto wall = Physics::Raycast({point + moveTurn * form.Center(), way}, room,
                                           LayerMask::Of({"Wall", "Glass"}), Triggers::Without);
        if (wall) point += wall->normal * ((room - wall->distance) * std::abs(glm::dot(way, wall->normal)));
    }
    return point;
}

void BuildableController::Follow() {
    Placeable& thing = *buildableObject;
    Transform& transform = thing.GetTransform();
    const Vec3 place = transform.Position();
    const Quat turn = transform.Rotation();
    if (const auto spot = LookForSpot()) {
        inTheWay = nullptr;
        const auto isFree = [&](Vec3 wanted) {
            transform.SetPositionAndRotation(wanted, moveTurn);
            return !CheckHitObstacles(spot->ground);
        };
        const std::optional<Vec3> beside = TrySnap(spot->point);
        const bool joins = beside && isFree(*beside);
        movePos = joins ? *beside : KeepClear(spot->point + thing.buildOffset);
        const bool suits = spot->ground ? spot->ground->Suits(thing.buildAreas) : thing.buildAreas.empty();
        suits && (joins || isFree(movePos)) ? thing.ActiveGreenHologram() : thing.ActiveRedHologram();
    }
    transform.SetPositionAndRotation(glm::mix(place, movePos, Share(moveSpeed)),
                                     glm::slerp(turn, moveTurn, Share(2 * moveSpeed)));
}

// Touches and prompts

void BuildableController::Touched(MobileInputTypes button) {
    if (!buildableObject) return;
    switch (button) {
        case MobileInputTypes::PlaceModePlace:
            return Place();
        case MobileInputTypes::PlaceModeRotateRight:
            return RotateInput(2);
        case MobileInputTypes::PlaceModeRotateLeft:
            return RotateInput(-2);
        case MobileInputTypes::PlaceModeCancel:
            return Cancel();
        case MobileInputTypes::PlaceModeCarryStart:
            return CarryStart();
        default:
            return;
    }
}

void BuildableController::ShowPrompts() {
    const Placeable* thing = buildableObject;
    const bool isPacked = thing && thing->GetComponent<PackFurniture>();
    player::KeyboardUI::Show("placeablePlace", thing);
    player::KeyboardUI::Show("placeableRotate", thing);
    player::KeyboardUI::Show("placeableCarryButton", thing && thing->CanCarry(),
                             isPacked ? Phrase::Entry("KeyboardManagement/Packit") : Phrase());
    player::KeyboardUI::Show("placeableBackOldPositionButton", thing && thing->HasLastPosition);
}

}  // namespace shopfloor
