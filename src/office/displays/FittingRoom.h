#pragma once

#include "core/catalogue/ProductData.h"
#include "engine/animation/Morph.h"
#include "engine/physics/Collider.h"
#include "player/Interactable.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace office {

/// A hook in a fitting room. What hangs there is its only child and carries a ProductsInfo. Whoever listens to its use
/// takes the garment away.
class FittingRoomAsk : public player::Interactable {
public:
    shopfloor::ProductsInfoBase* CurrentProductsInfo() const;  // null when nothing hangs there
    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(FittingRoomAsk, (player::Interactable), (), (), ())
};

enum class OpenType { Curtain, Door };
BOOST_DESCRIBE_ENUM(OpenType, Curtain, Door)

/// A booth with a curtain or a door, and hooks for garments, which can be reached while it is open. Every morning it is
/// opened again.
class FittingRoom : public player::Interactable {
public:
    bool IsOpen() const { return isOpen; }
    void Open() { Turn(true); }
    void Close() { Turn(false); }
    void OnInteract(player::ICharacter& character) override;

    /// Makes a garment and hangs it up. One that is refused is gone again.
    void AddDressFittingRoom(core::ProductScriptableObjects& garment);
    /// On the first free hook. False when all are taken, or when it isn't worn on the body.
    bool TryAddProductToHangar(shopfloor::ProductsInfoBase& garment);
    /// Only a hook with something on it can be aimed at.
    void UpdateHangerPointsColliders();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void Turn(bool opens);

    OpenType openType = OpenType::Curtain;
    engine::Ref<engine::Transform> door;
    engine::Ref<engine::Collider> leaf;         // of the door, solid while it is shut
    engine::Ref<engine::Morph> curtainSkinned;  // its weight "open"
    std::vector<engine::Ref<FittingRoomAsk>> hangarProductsPoints;
    std::vector<engine::Ref<core::ProductScriptableObjects>> garments;  // that hang there at first
    bool isOpen = true;

    BOOST_DESCRIBE_CLASS(FittingRoom, (player::Interactable), (Open, Close), (),
                         (openType, door, leaf, curtainSkinned, hangarProductsPoints, garments))
};

}  // namespace office
