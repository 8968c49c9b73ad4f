#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/characterModules.h"

namespace survival {

/// How warm a body is: from 0, cold, to 1. Fires warm it; nothing cools it.
class TemperatureManager : public player::CharacterBehaviour,
                           public player::ITemperatureManager,
                           public core::ISaveableComponent {
public:
    float Temperature() const override { return m_Temperature; }
    void SetTemperature(float value) override { m_Temperature = engine::Clamp01(value); }

    SaveList SaveMembers() override { return {m_Temperature}; }
    void LoadMembers(const SaveList& members) override { members.Read(m_Temperature); }

private:
    float m_Temperature = 0;

    BOOST_DESCRIBE_CLASS(TemperatureManager, (player::CharacterBehaviour), (), (), ())
};

}  // namespace survival
