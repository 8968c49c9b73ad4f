#pragma once

#include "core/catalogue/ProductData.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/ui/Label.h"
#include "office/displays/FittingRoom.h"

namespace office {

/// Tells when the player begins and ceases to aim at a dummy.
class MannequinPlaceableAreaController : public player::Interactable {
public:
    engine::Event<> MannequinHoverStart, MannequinHoverEnd;

    void OnHoverStart(player::ICharacter& character) override;
    void OnHoverEnd(player::ICharacter& character) override;

private:
    BOOST_DESCRIBE_CLASS(MannequinPlaceableAreaController, (player::Interactable),
                         (MannequinHoverStart, MannequinHoverEnd), (), ())
};

/// What a dummy wears besides its own clothes. It can be exchanged for what hangs on the dummy's hook in the fitting
/// room; each flies to its new place.
class MannequinBodyInteract : public engine::Component, public core::ISaveableComponent {
public:
    engine::Event<> MannequinBodyHoverStart, MannequinBodyHoverEnd;  // only while it wears something

    shopfloor::ProductsInfoBase* ConnectedDres() const { return connectedDress; }
    void ActiveProductInteract();   // it is aimed at
    void DisableProductInteract();  // no more
    void ChangeDress();

    SaveList SaveMembers() override { return {isExchanged}; }
    void LoadMembers(const SaveList& members) override { members.Read(isExchanged); }

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void SetConnectedDres(shopfloor::ProductsInfoBase& garment);
    /// From where the garment was, out of the fitting room and to where it is now.
    void Fly(shopfloor::ProductsInfoBase& garment, engine::Vec3 from) const;

    engine::Ref<core::ProductScriptableObjects> garment;  // that it wears at first
    engine::Ref<engine::Transform> neck;
    engine::Ref<engine::Label> nameText;
    engine::Ref<FittingRoom> fittingRoom;
    engine::Ref<FittingRoomAsk> hook;
    engine::Ref<shopfloor::ProductsInfoBase> connectedDress;
    bool isExchanged = false;  // against what it wore at first

    BOOST_DESCRIBE_CLASS(MannequinBodyInteract, (engine::Component),
                         (MannequinBodyHoverStart, MannequinBodyHoverEnd, ActiveProductInteract, DisableProductInteract,
                          ChangeDress),
                         (), (garment, neck, nameText, fittingRoom, hook))
};

}  // namespace office
