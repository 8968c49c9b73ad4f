/*
 * Dresses people from a seed and a role, and keeps their bodies in step with what they do. Looks
 * come from People, and PutOn hands each built body to the Figure, taken from a queue of bodies
 * prepared in the background where one is ready. Movements are asked of the Animator by triggers
 * and flags. Each frame then adds what motions can't know: the real walking speed, the arm's
 * stretch to a goal, layer weights, blinks and glances, with the turn of the head following in
 * LateFrame.
 */
#include "world/people/Person.h"

#include "engine/animation/animation.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Transform.h"
#include "engine/storage/Background.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>
#include <deque>

using engine::Time;
using engine::Vec2;
using engine::Vec3;

namespace world {
namespace {

constexpr Vec3 palm{-0.01f, -0.08f, 0.02f};  // of the right hand, from its wrist
constexpr float farthestWalk = 6;            // metres a second; who is faster was put somewhere else
// Layer numbers of the Animator, which must agree with its data; EachFrame fades them by what is
// carried.
constexpr int basketLayer = 2, boxLayer = 3;

constexpr float noticed = 100;  // degrees to either side; who stands farther behind isn't seen

/// Sideways and up, in degrees.
Vec2 Direction(Vec3 way) {
    // Expects a direction in local space, where z is ahead: (1, 0, 1) gives 45 degrees sideways
    // and 0 up, (0, 1, 1) gives 0 and 45.
    return glm::degrees(Vec2(std::atan2(way.x, way.z), std::atan2(way.y, glm::length(Vec2(way.x, way.z)))));
}

float Draw(const std::array<float, 2>& range) { return engine::Random::Float(range[0], range[1]); }

/// Somebody who is built beside the game.
struct Prepared {
    std::uint32_t seed = 0;
    std::string role;
    // Filled by the task in the background, so it may be read only once the task is done and
    // hasn't failed, as Dress checks.
    Body body;
    std::shared_ptr<engine::Background::Task> task;
};
// Oldest first. The tasks hold only weak pointers, so taking an entry out of here also calls off
// its building if that hasn't begun.
std::deque<std::shared_ptr<Prepared>> prepared;

}  // namespace

// Looks

std::uint32_t Person::NextSeed() {
    // Seeds are handed out one after the other, which keeps colours from repeating among
    // neighbours. Starting at 100, the call returns 100 and prepares 101 to 108; the next one
    // returns 101 and only has 109 to add.
    constexpr std::uint32_t ahead = 8;
    static auto next = static_cast<std::uint32_t>(engine::Random::Int(0, 1 << 24));
    for (std::uint32_t i = 1; i <= ahead; ++i) Prepare(next + i);
    return next++;
}

void Person::Prepare(std::uint32_t seed, const std::string& role) {
    constexpr std::size_t most = 40;  // those who were never needed make room
    if (std::any_of(prepared.begin(), prepared.end(),
                    [&](const auto& p) { return p->seed == seed && p->role == role; }))
        return;
    if (prepared.size() >= most) prepared.pop_front();
    const auto somebody = std::make_shared<Prepared>(seed, role);
    // The task gets its own copy of People and works on nothing else that is shared but the entry
    // itself.
    somebody->task = engine::Background::RunWhenIdle([weak = std::weak_ptr(somebody), people = People::Get()] {
        if (const auto p = weak.lock()) p->body = people.Build(people.Draw(p->seed, p->role));
    });
    prepared.push_back(somebody);
}

void Person::Dress(std::uint32_t newSeed, const std::string& newRole) {
    seed = static_cast<int>(newSeed);
    role = newRole;
    // The look is drawn again even if a body is ready, since only the body is kept in the queue.
    // The two match because the same seed and role always give the same person.
    look = People::Get().Draw(newSeed, newRole);
    const auto ready = std::find_if(prepared.begin(), prepared.end(), [&](const auto& p) {
        return p->seed == newSeed && p->role == newRole && p->task->IsDone() && !p->task->Failed();
    });
    // Not ready or failed: the body is built here and now, which costs this frame some
    // milliseconds.
    if (ready == prepared.end()) return PutOn(People::Get().Build(look));
    PutOn(std::move((*ready)->body));
    prepared.erase(ready);
}

std::string Person::Portrait() const { return "person:" + std::to_string(seed) + (role.empty() ? "" : "/" + role); }

void Person::Wear(const std::string& category, const std::string& piece) {
    if (People::Get().Choose(look, category, piece)) PutOn(People::Get().Build(look));
}

void Person::SetLook(Look newLook) {
    look = std::move(newLook);
    PutOn(People::Get().Build(look));
}

std::string Person::Worn(const std::string& category) const {
    const People& people = People::Get();
    // Asks for what is really seen, which can differ from look.chosen. Settle gives one piece for
    // each category in the order of Categories(), so the index fits both; an unknown category
    // gives an empty name.
    const std::vector<Piece> worn = people.Settle(look);
    for (std::size_t i = 0; i < worn.size(); ++i)
        if (people.Categories()[i].category == category) return worn[i].name;
    return {};
}

// Every change of looks ends here. The bones are looked up anew each time, because indices from an
// earlier skeleton needn't fit the new one.
void Person::PutOn(Body made) {
    figure = GetComponent<engine::Figure>();
    figure->SetBody(made.bones, People::Get().Movements());
    for (auto& [name, part] : made.parts) figure->SetPart(name, std::move(part));
    head = figure->Bones().Find("head");
    eyes = figure->Bones().Find("eyes");
    hand = figure->Bones().Find("handR");
}

// Movements

engine::Animator& Person::Machine() {
    // Fetched at the first call. EachFrame and MatchSteps use animator directly and rely on
    // WhenCreated having come through here.
    if (!animator) animator = GetComponent<engine::Animator>();
    return *animator;
}

void Person::Reach(Height height) {
    Machine().SetTrigger(People::Get().Reaches().at(static_cast<std::size_t>(height)).trigger);
}

void Person::ReachFor(Vec3 point) {
    // Reaches are measured on somebody of height 1, so the point is scaled down to that: 1.5
    // metres up is 1.25 for a build of 1.2.
    const float height = GetTransform().PointToLocal(point).y / look.build.height;
    const std::vector<ShelfReach>& all = People::Get().Reaches();
    const auto nearest = std::min_element(all.begin(), all.end(), [&](const ShelfReach& a, const ShelfReach& b) {
        return std::abs(a.palm.y - height) < std::abs(b.palm.y - height);
    });
    Machine().SetTrigger(nearest->trigger);
    goal = point;
    // Zero starts the clock of StretchArm; below zero means that no arm is being stretched.
    reaching = 0;
    contact = nearest->contact;
}

void Person::Sit(bool racing) {
    Machine().SetBool("Idle", false);
    Machine().SetBool("Walk", false);
    Machine().SetBool("Race", racing);
    Machine().SetTrigger("Sit");
}
void Person::StandUp() { Machine().SetBool("Idle", true); }

void Person::Carry(Load load) {
    // Only notes the wish; EachFrame fades the layers over the next frames.
    carried = load;
    changesLoad = true;
}

void Person::Pay(bool holdOut) { Machine().SetBool("Extend", holdOut); }
void Person::Scan() { Machine().SetTrigger("Scan"); }
void Person::PressButton() { Machine().SetTrigger("CashierButtonAnim"); }
void Person::Win() { Machine().SetTrigger("WinAnimation"); }
void Person::Lose() { Machine().SetTrigger("LoseAnimation"); }

// Life

void Person::WhenCreated() {
    // Somebody who already has a look keeps it. A negative seed stands for anybody, and Dress then
    // stores the one that was drawn.
    if (look.chosen.empty()) Dress(seed < 0 ? NextSeed() : static_cast<std::uint32_t>(seed), role);
    Machine().SetInt("IdleID", engine::Random::Int(0, 3));
}

void Person::WhenEnabled() {
    // Forgets where they were when switched off, or the way since then would count as a step in
    // the first frame.
    lastPlace = GetTransform().Position();
    pace = 0;
    if (!IsBusy()) Machine().PlayFrom(Machine().State(), engine::Random::Float());  // nobody sways in step
}

void Person::EachFrame() {
    // MatchSteps divides by the delta, so nothing may run while time stands still, nor before
    // PutOn has set the figure.
    if (Time::delta <= 0 || !figure) return;
    MatchSteps();
    StretchArm();
    if (changesLoad) {
        changesLoad = false;
        for (const auto& [layer, load] : {std::pair{basketLayer, Load::Basket}, std::pair{boxLayer, Load::Box}}) {
            const float wanted = carried == load ? 1.0f : 0.0f;
            // A full change takes 0.3 seconds, and from basket to box one layer falls while the
            // other rises. The flag stays set until both weights are exactly what is wanted.
            const float weight = engine::MoveTowards(animator->LayerWeight(layer), wanted, Time::delta / 0.3f);
            animator->SetLayerWeight(layer, weight);
            changesLoad |= weight != wanted;
        }
    }
    Blink();
    Glance();
}

void Person::LateFrame() {
    if (Time::delta > 0 && figure) LookAtPlayer();
}

/// The walk plays by the way that was really made, so that feet stay where they are set down.
void Person::MatchSteps() {
    const Vec3 place = GetTransform().Position();
    const Vec3 way = (place - lastPlace) * Vec3(1, 0, 1);
    lastPlace = place;
    float speed = glm::length(way) / Time::delta;
    if (speed > farthestWalk) speed = 0;
    // Pace is smoothed, closing a quarter of the gap in a frame of 0.02 seconds, while StepRate
    // below takes the speed as it is, negative when walking backwards.
    pace += (speed - pace) * std::min(Time::delta / 0.08f, 1.0f);
    const float direction = glm::dot(way, GetTransform().Forward()) < 0 ? -1.0f : 1.0f;
    animator->SetFloat("Pace", pace);
    if (const engine::Motion* walk = figure->FindMotion("walk"); walk && walk->speed > 0)
        animator->SetFloat("StepRate", direction * speed / (walk->speed * look.build.height));
}

/// Goes along with the reaching motion: the palm is at the thing when the motion has it there, and then comes back.
void Person::StretchArm() {
    if (reaching < 0) return;
    reaching += Time::delta;
    // Rises from 0.1 seconds to contact, stays full for 0.1 more and is gone 0.35 later. With
    // contact at 0.6, it is half at 0.35, full from 0.6 to 0.7 and zero at 1.05.
    const float strength =
        reaching < contact ? (reaching - 0.1f) / (contact - 0.1f) : 1 - (reaching - contact - 0.1f) / 0.35f;
    const float held = engine::Clamp01(strength);
    figure->Reach(hand, figure->Bones().PlaceOf(hand) + palm * look.build.height, goal, held * held * (3 - 2 * held));
    // Strength is zero in the first 0.1 seconds too, so the end counts only after contact.
    if (reaching > contact && held == 0) reaching = -1;
}

// The blink is the time that untilBlink spends below zero. With a blinkTime of 0.2, the eyes are
// closing until -0.05, shut until -0.15 and open again at -0.2, when the next wait is drawn.
void Person::Blink() {
    const Life& life = People::Get().Alive();
    untilBlink -= Time::delta;
    // Shut in the middle of its time.
    const float shut = untilBlink < 0 ? 1 - std::abs(untilBlink / life.blinkTime + 0.5f) * 2 : 0;
    figure->Adjust(eyes).scale.y = engine::Lerp(1, 0.1f, std::min(shut * 2, 1.0f));
    if (untilBlink < -life.blinkTime) untilBlink = Draw(life.blinkEvery);
}

void Person::Glance() {
    const Life& life = People::Get().Alive();
    untilGlance -= Time::delta;
    if (untilGlance < 0) {
        untilGlance = Draw(life.glanceEvery);
        const Vec2 most{life.glanceMove[0], life.glanceMove[1]};
        // Every other time back to where the motion looks.
        glanceGoal = glanceGoal == Vec2(0) ? engine::Random::InCircle() * most : Vec2(0);
    }
    // Eases towards the goal; the limit of 1 keeps a long frame from overshooting it.
    glance += (glanceGoal - glance) * std::min(Time::delta / 0.04f, 1.0f);
    figure->Adjust(eyes).move = Vec3(glance, 0);
}

void Person::LookAtPlayer() {
    const Life& life = People::Get().Alive();
    untilLook -= Time::delta;
    // Above zero untilLook is the wait, and from zero down to -lookFor the time of looking.
    if (untilLook < -lookFor) {
        untilLook = Draw(life.lookEvery);
        lookFor = Draw(life.lookTime);
    }
    Vec2 wanted{0};
    const engine::Camera* player = untilLook < 0 && !IsBusy() ? engine::Camera::Main() : nullptr;
    if (player) {
        const Vec3 way = player->GetTransform().Position() - figure->PlaceOf(eyes);
        const Vec2 angles = Direction(GetTransform().DirectionToLocal(way));
        const Vec2 most{life.lookTurn[0], life.lookTurn[1]};
        // What the motion does with the head counts towards it.
        const Vec2 now = Direction(GetTransform().DirectionToLocal(figure->TurnOf(head) * engine::forward));
        // The measured turn holds both the motion's share and headTurn, so the difference is the
        // motion's alone. If 40 degrees are wanted, now is 10 and headTurn 4, the motion gives 6
        // and headTurn heads for 34.
        if (glm::length(way) < life.lookWithin && std::abs(angles.x) < noticed)
            wanted = glm::clamp(angles, -most, most) - (now - headTurn);
    }
    const Vec2 left = wanted - headTurn;
    const float step = life.lookSpeed * Time::delta, distance = glm::length(left);
    // Turns at lookSpeed at most, also on the way back to zero. Arriving within one step is
    // handled first, which also avoids dividing by a distance of zero.
    headTurn = distance <= step ? wanted : headTurn + left * (step / distance);
    figure->Adjust(head).turn = engine::FromEuler({-headTurn.y, headTurn.x, 0});
}

/// Whether hands are at work that the eyes must follow.
bool Person::IsBusy() {
    const std::string& body = Machine().State();
    // States not named here count as busy: people in them don't look at the player, and
    // WhenEnabled leaves their motion where it is.
    const bool free = body == "Calm" || body == "Think" || body == "Proud" || body == "Walk" || body == "Sit";
    return !free || !Machine().IsPlaying("Nothing", 1);
}

REGISTER_COMPONENT(Person)

}  // namespace world
