#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/sound/SoundClip.h"
#include "player/Interactable.h"

namespace survival {

/// Something to eat that grows in the world, such as berries. Whoever is neither hungry nor thirsty leaves it there.
class Consumable : public player::Interactable {
public:
    engine::Event<Consumable*> onConsumed;

    void OnInteract(player::ICharacter& character) override;

private:
    engine::Int2 m_HungerRestore{15, 20}, m_ThirstRestore{5, 10};  // from the first on, below the second
    engine::SoundClip m_ConsumeAudio;

    BOOST_DESCRIBE_CLASS(Consumable, (player::Interactable), (), (), (m_HungerRestore, m_ThirstRestore, m_ConsumeAudio))
};

/// Brings back what was eaten of the Consumables below it.
class ConsumableManager : public engine::Component, public core::ISaveableComponent {
public:
    SaveList SaveMembers() override { return {m_RespawnDatas}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    struct RespawnData {
        int ConsumableIndex = 0;
        float RespawnTime = 0;  // seconds left
        BOOST_DESCRIBE_CLASS(RespawnData, (), (ConsumableIndex, RespawnTime), (), ())
    };

    engine::Int2 m_RespawnTime{45, 60};  // seconds: from the first on, below the second

    std::vector<engine::Ref<Consumable>> m_Consumables;
    std::vector<RespawnData> m_RespawnDatas;

    BOOST_DESCRIBE_CLASS(ConsumableManager, (engine::Component), (), (), (m_RespawnTime))
};

}  // namespace survival
