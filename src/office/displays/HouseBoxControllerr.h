#pragma once

#include "player/Interactable.h"

namespace office {

class PortableObject;

/// A little house with its number on the base. The player picks it up and puts it elsewhere on the table.
class HouseBoxControllerr : public player::Interactable {
public:
    engine::Ref<PortableObject> portableObject;  // on the same object

    void ShowHouse(int houseNo, int houseModelIndex);
    /// The shape of such a house; a plain one for a model that doesn't exist.
    std::string ShapeOf(int houseNo, int houseModelIndex) const;

    void OnInteract(player::ICharacter& character) override;
    void ActiveInteract();  // it stands again

protected:
    void WhenCreated() override;

private:
    std::vector<std::string> houses;  // shapes, by model index

    BOOST_DESCRIBE_CLASS(HouseBoxControllerr, (player::Interactable), (), (), (houses))
};

}  // namespace office
