#pragma once

#include "engine/sound/SoundClip.h"
#include "player/Interactable.h"

namespace office {

/// The money in the suitcase. It pays nothing: whoever takes it has finished the first tutorial.
class MoneyBagMoneys : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::SceneObject> particle;
    engine::SoundClip sound = "till/money";

    BOOST_DESCRIBE_CLASS(MoneyBagMoneys, (player::Interactable), (), (), (particle, sound))
};

/// A suitcase for those who are still in the first tutorial. For everybody else it isn't there.
class MoneyBag : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;
    void CloseBag();

protected:
    void WhenCreated() override;

private:
    void GameLoad();
    void OpenLid(float seconds);

    engine::Ref<engine::Transform> lid;
    engine::Ref<MoneyBagMoneys> moneyBagMoneys;

    BOOST_DESCRIBE_CLASS(MoneyBag, (player::Interactable), (CloseBag), (), (lid, moneyBagMoneys))
};

}  // namespace office
