/*
 * Builds a pile from the fewest chips that make a sum, one model for each kind, stacked with the
 * dearest at the bottom. SetValue rebuilds the same pile as bets change. Win builds it a last
 * time, with larger chips allowed, and sends it off the table.
 */
#include "casino/roulette/ChipStack.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/physics/Collider.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(ChipStack)

namespace {

constexpr int kinds[] = {10000, 1000, 500, 100, 50, 25, 10, 5, 1};  // dollars
constexpr int largestStaked = 100, largestWon = 10000;

}  // namespace

std::string ChipStack::ShapeOf(int chip, int count) {
    // 500 is printed as it is, 10000 as 10K.
    const std::string print = chip < 1000 ? std::to_string(chip) : std::to_string(chip / 1000) + "K";
    return Text("casino/chips/", print, " count=", count, " size=", width);
}

ChipStack& ChipStack::On(Transform& place) {
    SceneObject& pile = CreateObject("Chips", &place);
    auto& area = pile.AddComponent<BoxCollider>();  // who points at the pile means its place
    area.SetTrigger(true);
    area.SetSize(Vec3(0));
    return pile.AddComponent<ChipStack>();
}

void ChipStack::SetValue(int dollars) { Build(dollars, largestStaked); }

void ChipStack::Build(int dollars, int largest) {
    height = 0;
    for (const int kind : kinds) {
        // 186 dollars become one chip each of 100, 50, 25, 10 and 1. The order from high to low
        // keeps the count small, and the 1 at the end leaves no remainder. 2500 are 25 hundreds
        // when staked, but two 1K and a 500 when won.
        const int count = kind > largest ? 0 : dollars / kind;
        dollars -= count * kind;
        Ref<SceneObject>& some = chips[kind];
        // Models of kinds no longer needed are hidden and used again later.
        if (some) some->SetActive(count > 0);
        if (count == 0) continue;
        if (!some) {
            some = &CreateObject("Some", &GetTransform());
            some->AddComponent<Model>();
        }
        some->Need<Model>().SetShape(ShapeOf(kind, count));
        some->GetTransform().SetLocalPosition({0, height, 0});
        // The next kind starts on top of this one; five chips so far make 0.0715 metres.
        height += static_cast<float>(count) * thickness;
    }
    auto& area = Need<BoxCollider>();
    area.SetSize({width, height, width});
    area.SetCenter({0, height / 2, 0});
}

void ChipStack::Win(int dollars, Vec3 sweptTo) {
    Build(dollars, largestWon);
    // The leaving pile must not catch the pointer in place of the bets beneath it.
    Need<BoxCollider>().SetEnabled(false);
    // Waits 1.5 seconds, moves for one, then destroys its own object, so nobody should hold on to
    // the pile after a win.
    Tween::Move(GetTransform(), sweptTo, 1).SetEase(Ease::InSine).SetDelay(1.5f).WhenDone(this, [this] {
        Destroy(&Object());
    });
}

Vec3 ChipStack::Top() const { return GetTransform().PointToWorld({0, height, 0}); }

}  // namespace casino
