#pragma once

#include "engine/data/Template.h"
#include "engine/time/Routine.h"
#include "survival/hands/Wieldable.h"

namespace survival {

/// A character's hands: of all that was made for them they hold one thing, or nothing.
///
///     Wieldable* axe = hands.SpawnWieldable(*axeTemplate);    // once
///     hands.TryEquipWieldable(axe);
class WieldablesController : public player::CharacterBehaviour, public player::IWieldablesController {
public:
    engine::Component* ActiveWieldable() const override { return m_ActiveWieldable; }
    bool IsEquipping() const override { return m_IsEquipping; }
    /// Refuses what it didn't make itself.
    bool TryEquipWieldable(engine::Component* wieldable, float holsterSpeed = 1) override;

    /// Makes one, out of sight. Null, and an error in the log, when the template holds no Wieldable.
    Wieldable* SpawnWieldable(const engine::Template& pattern);

protected:
    void OnInitialized() override;
    void LateFrame() override;
    void WhenDisabled() override { m_IsEquipping = false; }  // its routine has ended, too

private:
    engine::Routine Equip(engine::Ref<Wieldable> next, float holsterSpeed);

    engine::Ref<engine::Template> m_DefaultWieldable;  // held whenever there is nothing else; none: empty hands

    engine::Ref<Wieldable> fallback;  // made of it
    std::vector<engine::Ref<Wieldable>> m_Wieldables;
    engine::Ref<Wieldable> m_ActiveWieldable;
    bool m_IsEquipping = false;
    engine::Vec3 lastPlace{0};  // in the last frame

    BOOST_DESCRIBE_CLASS(WieldablesController, (player::CharacterBehaviour), (), (), (m_DefaultWieldable))
};

}  // namespace survival
