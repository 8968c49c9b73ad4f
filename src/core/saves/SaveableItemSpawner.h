#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/data/Template.h"

namespace core {

/// Puts one thing into the world when a game first runs in its scene: something that the player starts with and may
/// then carry off or throw away. The thing is saved by itself.
class SaveableItemSpawner : public engine::Component, public ISaveableComponent {
public:
    engine::Ref<engine::Template> prefab;
    bool instantiatedOneTime = false;

    SaveList SaveMembers() override { return {instantiatedOneTime}; }
    void LoadMembers(const SaveList& members) override { members.Read(instantiatedOneTime); }

protected:
    void WhenCreated() override;

private:
    void Spawn();

    BOOST_DESCRIBE_CLASS(SaveableItemSpawner, (engine::Component), (prefab), (), ())
};

}  // namespace core
