/*
 * Declares a wall switch whose saved state is a single flag, from which its looks and the lamps
 * are set.
 */
#pragma once

#include "core/saves/ISaveableComponent.h"
#include "decor/light/OfficeLightActivator.h"
#include "player/Interactable.h"

namespace decor {

/// A light switch on the wall.
class LightButton : public player::Interactable, public core::ISaveableComponent {
public:
    void OnInteract(player::ICharacter& character) override;

    SaveList SaveMembers() override { return {isOpen}; }
    void LoadMembers(const SaveList& members) override;

protected:
    // Applies the default as well, so that lamps, model and text agree with isOpen even if no save
    // is loaded.
    void WhenCreated() override { OpenClose(); }

private:
    void OpenClose();

    bool isOpen = true;  // the lights are on
    engine::Ref<OfficeLightActivator> lights;

    BOOST_DESCRIBE_CLASS(LightButton, (player::Interactable), (), (), (isOpen, lights))
};

}  // namespace decor
