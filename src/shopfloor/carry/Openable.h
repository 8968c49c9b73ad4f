#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"
#include "engine/sound/SoundClip.h"

namespace shopfloor {

/// Something that is open or shut, and stays so in a saved game.
class Openable : public engine::Component, public core::ISaveableComponent {
public:
    bool isOpened = false;  // a package: unpacked; furniture: set up
    engine::Event<> OnOpen, OnClose;
    int furnitureSpecialId = 0;  // of the furniture that this is or that lies in it

    // `isPlayer`: with a sound.
    virtual void Open(bool isPlayer);
    virtual void Close(bool isPlayer);
    virtual void OpenClose(bool isPlayer);
    /// Shut, without anybody hearing of it.
    virtual void ResetOpenable() { isOpened = false; }

    SaveList SaveMembers() override { return {isOpened, furnitureSpecialId}; }
    void LoadMembers(const SaveList& members) override;
    virtual void OnGameLoad();  // the state has just been read

protected:
    engine::SoundClip openSound, closeSound;

private:
    BOOST_DESCRIBE_CLASS(Openable, (engine::Component), (isOpened, OnOpen, OnClose, furnitureSpecialId), (),
                         (openSound, closeSound))
};

}  // namespace shopfloor
