#include "survival/gathering/Gatherable.h"

#include "engine/data/describe.h"
#include "world/day/WorldManager.h"

#include <algorithm>

namespace survival {

using namespace engine;
using player::DamageResult;
using world::WorldManager;

REGISTER_ASSET(GatherableDefinition)
REGISTER_COMPONENT(Gatherable)

namespace {
std::vector<Gatherable*> all;
}

const std::vector<Gatherable*>& Gatherable::All() { return all; }

void Gatherable::WhenCreated() { m_Health = std::min(m_InitialHealth, m_MaxHealth); }

void Gatherable::WhenEnabled() {
    all.push_back(this);
    if (m_GrowsAgain) WorldManager::OnNextDayStarted.Add(this, &Gatherable::GrowAgain);
}

void Gatherable::WhenDisabled() {
    std::erase(all, this);
    WorldManager::OnNextDayStarted.RemoveAll(this);
}

std::vector<GatherableBehaviour*> Gatherable::Behaviours() const {
    return rigged ? rigged->GetComponents<GatherableBehaviour>() : std::vector<GatherableBehaviour*>();
}

void Gatherable::ShowRigged() {
    if (!rigged) rigged = &Instantiate(*m_RiggedPrefab, &GetTransform());
    m_BaseVisuals->SetActive(false);
}

DamageResult Gatherable::Damage(const player::DamageInfo& info) {
    if (IsGone() || info.Damage < 0.01f) return DamageResult::Ignored;
    ShowRigged();
    m_Health = std::clamp(m_Health - info.Damage, 0.0f, m_MaxHealth);
    for (GatherableBehaviour* behaviour : Behaviours()) behaviour->DoHitEffects(info);
    if (!IsGone()) return DamageResult::Default;
    Need<Collider>().SetEnabled(false);
    for (GatherableBehaviour* behaviour : Behaviours()) behaviour->DoDestroyEffects(info);
    return DamageResult::Critical;
}

void Gatherable::ResetHealth() {
    m_Health = std::min(m_InitialHealth, m_MaxHealth);
    if (rigged) Destroy(rigged);
    rigged = nullptr;
    m_BaseVisuals->SetActive(true);
    Need<Collider>().SetEnabled(true);
}

void Gatherable::GrowAgain() {
    if (!IsGone()) return;
    const Vec3 middle = GatherPoint();
    const std::vector<Collider*> there = Physics::OverlapBox(
        middle, {0.3f, middle.y - GetTransform().Position().y - 0.1f, 0.3f}, noTurn, {}, Triggers::Without);
    if (std::all_of(there.begin(), there.end(),
                    [&](const Collider* one) { return one->GetTransform().IsChildOf(GetTransform()); }))
        ResetHealth();
}

// Saved games

Gatherable::SaveList Gatherable::SaveMembers() {
    std::vector<BehavioursData> data;
    for (GatherableBehaviour* behaviour : Behaviours())
        data.push_back({Types::Of(*behaviour)->name, behaviour->SaveMembers()});
    return {rigged != nullptr, m_Health, data};
}

void Gatherable::LoadMembers(const SaveList& members) {
    bool wasHit = false;
    std::vector<BehavioursData> data;
    members.Read(wasHit, m_Health, data);
    m_Health = std::clamp(m_Health, 0.0f, m_MaxHealth);
    if (!wasHit) return;
    ShowRigged();
    if (IsGone()) Need<Collider>().SetEnabled(false);
    for (GatherableBehaviour* behaviour : Behaviours())
        for (const BehavioursData& saved : data)
            if (saved.BehaviourName == Types::Of(*behaviour)->name) behaviour->LoadMembers(saved.Members);
}

}  // namespace survival
