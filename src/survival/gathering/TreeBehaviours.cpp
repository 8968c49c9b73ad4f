#include "survival/gathering/TreeBehaviours.h"

#include "core/effects/PoolingManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(TreeChopBehaviour)
REGISTER_COMPONENT(TreeFallBehaviour)

// Bark

std::vector<SceneObject*> TreeChopBehaviour::Pieces() const {
    return m_ChoppingSegmentsRoot ? m_ChoppingSegmentsRoot->ChildObjects() : std::vector<SceneObject*>();
}

void TreeChopBehaviour::DoHitEffects(const player::DamageInfo& info) {
    std::vector<SceneObject*> standing = Pieces();
    const float share = Owner().Health() / Owner().MaxHealth();
    const auto left = static_cast<std::size_t>(share * static_cast<float>(standing.size()));
    std::erase_if(standing, [](const SceneObject* piece) { return !piece->IsActive(); });
    const auto distance = [&](const SceneObject* piece) {
        return glm::distance(piece->Need<Model>().WorldBounds().Center(), info.HitPoint);
    };
    std::sort(standing.begin(), standing.end(),
              [&](const SceneObject* a, const SceneObject* b) { return distance(a) > distance(b); });
    for (; standing.size() > left; standing.pop_back()) standing.back()->SetActive(false);
}

SaveList TreeChopBehaviour::SaveMembers() {
    std::vector<bool> areLeft;
    for (const SceneObject* piece : Pieces()) areLeft.push_back(piece->IsActive());
    return {areLeft};
}

void TreeChopBehaviour::LoadMembers(const SaveList& members) {
    std::vector<bool> areLeft;
    members.Read(areLeft);
    const std::vector<SceneObject*> pieces = Pieces();
    for (std::size_t i = 0; i < std::min(pieces.size(), areLeft.size()); ++i) pieces[i]->SetActive(areLeft[i]);
}

// The fall

void TreeFallBehaviour::WhenCreated() {
    if (m_ImpactTrigger) m_ImpactTrigger->onTriggerEnter.Add(this, [this](Collider*) { m_HadImpact |= m_IsFalling; });
}

void TreeFallBehaviour::DoDestroyEffects(const player::DamageInfo& info) {
    m_HitDirection = info.HitDirection;
    StartRoutine(Fall());
}

void TreeFallBehaviour::LoadMembers(const SaveList& members) {
    members.Read(m_IsFalling, m_HadImpact, m_HitDirection);
    m_TreeStump->SetEnabled(m_HadImpact);
    if (m_HadImpact) Destroy(&m_FallingTree->Object());
    else if (m_IsFalling) StartRoutine(Fall());
}

Routine TreeFallBehaviour::Fall() {
    m_IsFalling = true;
    m_TreeStump->SetEnabled(true);
    const Transform& trunk = m_FallingTree->GetTransform();
    for (Collider* part : m_FallingTree->GetComponentsInChildren<Collider>()) part->SetEnabled(true);
    m_FallingTree->SetKinematic(false);
    const Vec3 way = Vec3(m_HitDirection.x, 0, m_HitDirection.z);
    if (glm::length(way) > 0.001f)
        m_FallingTree->AddForceAt(glm::normalize(way) * m_TreeFallForce, trunk.PointToWorld({0, 2, 0}),
                                  ForceMode::Impulse);
    if (!m_TreeFallAudio.Empty()) Sound::PlayAt(m_TreeFallAudio, trunk.Position());

    for (float time = 0; !m_HadImpact; time += Time::delta) {
        const bool liesStill = m_FallingTree->Velocity() == Vec3(0) && time > m_MaxTimeToFall / 3;
        if (liesStill || time > m_MaxTimeToFall) m_HadImpact = true;
        co_await NextFrame{};
    }
    BreakUp();
    m_IsFalling = false;
}

void TreeFallBehaviour::BreakUp() {
    const Vec3 place = m_FallingTree->GetTransform().Position();
    if (!m_TreeImpactAudio.Empty()) Sound::PlayAt(m_TreeImpactAudio, place);
    if (m_CameraShake) player::CameraShakeHandler::DoShake(*m_CameraShake, place);
    m_LogsRoot->SetActive(true);
    for (SceneObject* log : m_LogsRoot->ChildObjects()) {
        Transform& transform = log->GetTransform();
        transform.SetParent(nullptr);
        transform.Translate(up * m_LogsGroundOffset, true);
        if (auto* body = log->GetComponent<Rigidbody>())
            body->AddForce(transform.Forward() * (m_TreeImpactLogsForce * Random::Float(-1, 1)), ForceMode::Impulse);
        auto* pools = core::PoolingManager::Instance();
        if (!pools || !m_TreeImpactFX) continue;
        if (auto* dust = pools->GetObject(*m_TreeImpactFX, transform.Position(), noTurn))
            pools->QueueObjectRelease(*dust, 3);
    }
    Destroy(&m_FallingTree->Object());
}

}  // namespace survival
