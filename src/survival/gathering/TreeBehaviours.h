#pragma once

#include "core/effects/TriggerEventHandler.h"
#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/camera/CameraShakeHandler.h"
#include "survival/gathering/Gatherable.h"

namespace survival {

/// Lets a tree lose a piece of its bark with each share of its health, on the side where it is hit.
class TreeChopBehaviour : public GatherableBehaviour {
public:
    void DoHitEffects(const player::DamageInfo& info) override;
    engine::SaveList SaveMembers() override;
    void LoadMembers(const engine::SaveList& members) override;

private:
    std::vector<engine::SceneObject*> Pieces() const;

    engine::Ref<engine::SceneObject>
        m_ChoppingSegmentsRoot;  // its children are the pieces; gone when the tree has fallen

    BOOST_DESCRIBE_CLASS(TreeChopBehaviour, (GatherableBehaviour), (), (), (m_ChoppingSegmentsRoot))
};

/// Lets a tree fall when it is cut through, away from whoever did it. Where it comes down it turns into logs; what
/// stands beside the trunk in the template, the stump, remains.
class TreeFallBehaviour : public GatherableBehaviour {
public:
    void DoDestroyEffects(const player::DamageInfo& info) override;
    engine::SaveList SaveMembers() override { return {m_IsFalling, m_HadImpact, m_HitDirection}; }
    void LoadMembers(const engine::SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    engine::Routine Fall();
    void BreakUp();

    engine::Ref<engine::Collider> m_TreeStump;     // nothing to touch until then
    engine::Ref<engine::Rigidbody> m_FallingTree;  // kinematic, and nothing to touch, until then
    float m_TreeFallForce = 10;                    // newton seconds that push its top
    float m_MaxTimeToFall = 10;                    // seconds; a third of it when it lies still
    engine::SoundClip m_TreeFallAudio, m_TreeImpactAudio;
    engine::Ref<core::TriggerEventHandler> m_ImpactTrigger;  // at its top
    /// Its children are let go where the tree lies. Switched off until then.
    engine::Ref<engine::SceneObject> m_LogsRoot;
    float m_TreeImpactLogsForce = 10;              // newton seconds to either side, at most
    float m_LogsGroundOffset = 0.5f;               // metres that they begin above it
    engine::Ref<engine::Template> m_TreeImpactFX;  // at each log; it is there for three seconds
    engine::Ref<player::CameraShakeInfo> m_CameraShake;

    bool m_IsFalling = false, m_HadImpact = false;
    engine::Vec3 m_HitDirection{0};

    BOOST_DESCRIBE_CLASS(TreeFallBehaviour, (GatherableBehaviour), (), (),
                         (m_TreeStump, m_FallingTree, m_TreeFallForce, m_MaxTimeToFall, m_TreeFallAudio,
                          m_TreeImpactAudio, m_ImpactTrigger, m_LogsRoot, m_TreeImpactLogsForce, m_LogsGroundOffset,
                          m_TreeImpactFX, m_CameraShake))
};

}  // namespace survival
