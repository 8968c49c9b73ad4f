#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/Interactable.h"
#include "player/ObjectDropHandler.h"
#include "player/characterModules.h"
#include "survival/building/BuildMaterialsDatabase.h"

namespace survival {

/// One kind of loose thing that is carried by the armful, such as logs.
class CarriableDefinition : public engine::Asset {
public:
    int m_Id = 0;                                // for saved games
    BuildMaterialReference m_BuildMaterial = 0;  // what one of them is when something is built
    int m_MaxCarryCount = 1;
    engine::Ref<engine::Template> m_Wieldable;  // how it looks in the arms; see WieldableObjectCarryHandler
    engine::Ref<engine::Template> m_Carriable;  // what is put down again
    player::ObjectDropSettings m_DropSettings;
    engine::SoundClip m_CarrySound;

    static CarriableDefinition* GetCarriableWithId(int id);  // null when there is none

private:
    BOOST_DESCRIBE_CLASS(CarriableDefinition, (engine::Asset),
                         (m_Id, m_BuildMaterial, m_MaxCarryCount, m_Wieldable, m_Carriable, m_DropSettings,
                          m_CarrySound),
                         (), ())
};

/// One such thing in the world. Using it takes it up, as far as the arms allow.
class Carriable : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;

private:
    engine::Ref<CarriableDefinition> m_Definition;

    BOOST_DESCRIBE_CLASS(Carriable, (player::Interactable), (), (), (m_Definition))
};

/// What a character carries in their arms: several things of one kind. They aren't items and take no room in pockets.
class ObjectCarryController : public player::ObjectDropHandler,
                              public player::IObjectCarryController,
                              public core::ISaveableComponent {
public:
    static constexpr int most = 24;  // of whatever it is

    engine::Event<> onObjectCarryStart, onObjectCarryEnd;

    CarriableDefinition* CarriedObject() const { return m_CarriedObject; }  // or what was carried last
    int CarriedObjectsCount() const override { return m_CarriedObjectsCount; }

    /// False, and nothing changes, when the arms are full or hold something else.
    bool TryCarryObject(CarriableDefinition* definition);
    void DropCarriedObjects(int amount);
    /// Builds one of them into what is being built in front of the character, if that takes it.
    void UseCarriedObject();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

private:
    void SetCount(int count);
    void Remove(int amount);

    int m_CarriedObjectsCount = 0;
    engine::Ref<CarriableDefinition> m_CarriedObject;

    BOOST_DESCRIBE_CLASS(ObjectCarryController, (player::ObjectDropHandler), (onObjectCarryStart, onObjectCarryEnd), (),
                         ())
};

}  // namespace survival
