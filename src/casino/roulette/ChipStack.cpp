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

struct Kind {
    int worth;
    const char* name;
};
constexpr Kind kinds[] = {{10000, "10K"}, {1000, "1K"}, {500, "500"}, {100, "100"}, {50, "50"},
                          {25, "25"},     {10, "10"},   {5, "5"},     {1, "1"}};
constexpr int largestStaked = 100, largestWon = 10000;

}  // namespace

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
    for (const Kind& kind : kinds) {
        const int count = kind.worth > largest ? 0 : dollars / kind.worth;
        dollars -= count * kind.worth;
        Ref<SceneObject>& some = chips[kind.worth];
        if (some) some->SetActive(count > 0);
        if (count == 0) continue;
        if (!some) {
            some = &CreateObject(kind.name, &GetTransform());
            some->AddComponent<Model>();
        }
        some->Need<Model>().SetShape(Text("casino/chips/", kind.name, " count=", count, " size=", width));
        some->GetTransform().SetLocalPosition({0, height, 0});
        height += static_cast<float>(count) * thickness;
    }
    auto& area = Need<BoxCollider>();
    area.SetSize({width, height, width});
    area.SetCenter({0, height / 2, 0});
}

void ChipStack::Win(int dollars, Vec3 sweptTo) {
    Build(dollars, largestWon);
    Need<BoxCollider>().SetEnabled(false);
    Tween::Move(GetTransform(), sweptTo, 1).SetEase(Ease::InSine).SetDelay(1.5f).WhenDone(this, [this] {
        Destroy(&Object());
    });
}

Vec3 ChipStack::Top() const { return GetTransform().PointToWorld({0, height, 0}); }

}  // namespace casino
