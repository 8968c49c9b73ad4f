#pragma once

#include "engine/data/Template.h"
#include "player/Interactable.h"

namespace office {

/// The kinds of rubbish, each with a bin of its own.
enum class TrashType { Glass, Metal, Paper, Plastic };
BOOST_DESCRIBE_ENUM(TrashType, Glass, Metal, Paper, Plastic)

/// A piece of rubbish. The player takes it into the hand; see RycleManager.
class Trash : public player::Interactable {
public:
    TrashType Type() const { return trashType; }
    void SetType(TrashType type);  // it looks like it, too

    /// From the floor into a hand, or out of sight while that is still empty.
    void Hold(engine::Transform* hand);
    /// Out of the hand, to fall from there.
    void Fall(engine::Vec3 place, engine::Vec3 velocity);
    /// In an arc into a bin, and gone.
    void FlyInto(engine::Vec3 mouth);
    bool IsThrownAway() const { return isThrownAway; }

    void OnInteract(player::ICharacter& character) override;

private:
    void SetSolid(bool solid);

    TrashType trashType = TrashType::Glass;
    bool isThrownAway = false;

    BOOST_DESCRIBE_CLASS(Trash, (player::Interactable), (), (), (trashType))
};

/// Rubbish comes overnight: every morning there is as much as there are places for it.
class TrashCreatManager : public engine::Component {
public:
    void CreatTrash();
    /// Pieces that haven't found their bin yet, wherever they are.
    const std::vector<engine::Ref<Trash>>& Left();
    /// These in place of all others, each at a place for rubbish.
    void PutOut(const std::vector<TrashType>& pieces);
    Trash* AnyLying();  // in nobody's hand; null when there is none

protected:
    void WhenCreated() override;
    void WhenStarted() override { CreatTrash(); }

private:
    void Make(TrashType type, const engine::Transform& point);
    bool IsFree(const engine::Transform& point) const;

    engine::Ref<engine::Template> trashPrefab;
    std::vector<engine::Ref<engine::Transform>> points;
    std::vector<engine::Ref<Trash>> made;

    BOOST_DESCRIBE_CLASS(TrashCreatManager, (engine::Component), (CreatTrash), (), (trashPrefab, points))
};

}  // namespace office
