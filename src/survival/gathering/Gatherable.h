#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/data/Template.h"
#include "engine/physics/physics.h"
#include "engine/ui/Phrase.h"
#include "player/characterModules.h"

namespace survival {

class Gatherable;

/// One kind of what can be gathered, such as birches. A tool names those that it is good for.
class GatherableDefinition : public engine::Asset {
public:
    engine::TextEntry m_GatherableName;

private:
    BOOST_DESCRIBE_CLASS(GatherableDefinition, (engine::Asset), (m_GatherableName), (), ())
};

/// What is seen of a Gatherable while it is hit, and when it breaks. It sits on the root of its m_RiggedPrefab.
class GatherableBehaviour : public engine::Component {
public:
    virtual void DoHitEffects(const player::DamageInfo& /*info*/) {}
    virtual void DoDestroyEffects(const player::DamageInfo& /*info*/) {}
    virtual engine::SaveList SaveMembers() { return {}; }
    virtual void LoadMembers(const engine::SaveList& /*members*/) {}

protected:
    Gatherable& Owner() const { return *GetComponentInParent<Gatherable>(true); }

    BOOST_DESCRIBE_CLASS(GatherableBehaviour, (engine::Component), (), (), ())
};

/// Something that is worn down blow by blow by a tool that is made for it; see GatheringMeleeSwing. At the first blow
/// its plain look gives way to a template that can come apart. It carries the collider that is hit.
class Gatherable : public engine::Component, public core::ISaveableComponent {
public:
    GatherableDefinition* Definition() const { return m_Definition; }
    float Health() const { return m_Health; }
    float MaxHealth() const { return m_MaxHealth; }
    bool IsGone() const { return m_Health < 1; }
    engine::Vec3 GatherPoint() const { return GetTransform().PointToWorld(m_GatherOffset); }  // where it is to be hit

    player::DamageResult Damage(const player::DamageInfo& info);
    /// As if nobody had ever hit it.
    void ResetHealth();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

    static const std::vector<Gatherable*>& All();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    struct BehavioursData {
        std::string BehaviourName;
        engine::SaveList Members;
        BOOST_DESCRIBE_CLASS(BehavioursData, (), (BehaviourName, Members), (), ())
    };
    std::vector<GatherableBehaviour*> Behaviours() const;
    void ShowRigged();
    void GrowAgain();

    engine::Ref<GatherableDefinition> m_Definition;
    engine::Ref<engine::Template> m_RiggedPrefab;
    engine::Ref<engine::SceneObject> m_BaseVisuals;
    float m_MaxHealth = 100, m_InitialHealth = 100;
    engine::Vec3 m_GatherOffset{0};
    bool m_GrowsAgain = false;  // over night, unless something stands in its place by then

    float m_Health = 0;
    engine::Ref<engine::SceneObject> rigged;  // from the first blow on

    BOOST_DESCRIBE_CLASS(Gatherable, (engine::Component), (ResetHealth), (),
                         (m_Definition, m_RiggedPrefab, m_BaseVisuals, m_MaxHealth, m_InitialHealth, m_GatherOffset,
                          m_GrowsAgain))
};

}  // namespace survival
