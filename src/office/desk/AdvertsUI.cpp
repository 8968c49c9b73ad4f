#include "office/desk/AdvertsUI.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/navigation/NavAgent.h"
#include "engine/object/object.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "ui/MessageDisplayerUI.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(AdvertsUI)
REGISTER_COMPONENT(NavmeshMovementBase)
REGISTER_COMPONENT(AdvertVisitors)

void AdvertsUI::WhenCreated() {
    for (int i = 0; i < static_cast<int>(templates.size()); ++i) {
        const AdvertsTemplate& row = templates[static_cast<std::size_t>(i)];
        row.nameText->SetText(Phrase::Entry("OfficeDesk/advertNumber", {{"number", std::to_string(i + 1)}}));
        row.priceText->SetText(Phrase::Entry("OfficeDesk/advertPrice", {{"price", FormatDollars(adsPrice)}}));
        row.advertiseButton->onClick.Add(this, [this, i] { AdvertiseButtonClick(i); });
    }
}

void AdvertsUI::AdvertiseButtonClick(int adsIndex) {
    const AdvertsTemplate& row = templates.at(static_cast<std::size_t>(adsIndex));
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(adsPrice), true))
        return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    row.advertiseButton->SetInteractable(false);
    OnAdvertised.Raise();
}

void NavmeshMovementBase::MoveToTarget(Transform& target) {
    Target = &target;
    status = Status::Move;
}

void NavmeshMovementBase::EachFrame() {
    constexpr float near = 0.5f;  // square metres
    if (!Target || status != Status::Move) return;
    auto& agent = Need<NavAgent>();
    agent.SetDestination(Target->Position());
    const Vec3 way = GetTransform().Position() - Target->Position();
    if (glm::dot(way, way) > near || (agent.HasPath() && agent.Velocity() != Vec3(0))) return;
    status = Status::None;
    OnMoveComplete.Raise();
}

void AdvertVisitors::WhenCreated() {
    AdvertsUI::OnAdvertised.AddWhileEnabled(this, [this] { StartRoutine(Visit()); });
}

Routine AdvertVisitors::Visit() {
    const Ref<NavmeshMovementBase> walker =
        &Instantiate(*visitor, from->Position(), from->Rotation()).Need<NavmeshMovementBase>();
    for (const Ref<Transform>& goal : {to, from}) {
        walker->MoveToTarget(*goal);
        while (walker && walker->GetStatus() == NavmeshMovementBase::Status::Move) co_await NextFrame{};
        if (!walker) co_return;
        if (goal != to) continue;
        Tween::Turn(walker->GetTransform(), to->Rotation(), 0.4f);
        co_await Seconds{looksFor};
    }
    if (walker) Destroy(&walker->Object());
}

}  // namespace office
