#pragma once

#include "core/input/OpenScreens.h"
#include "player/Interactable.h"

namespace player {

/// Base of all that one sits down at or steps up to: tables, computers, benches, machines. Using it opens a screen with
/// its own view and the pointer, and nobody uses it a second time, until Escape, a button with `Close`, or until the
/// thing is switched off.
///
///     class Television : public player::Seat {
///         void OnSeated() override { lamp->SetActive(true); }
///         void OnLeft() override { lamp->SetActive(false); }
///
/// Furniture that can be moved besides derives from `player::SeatAt<shopfloor::FurnitureInteract>`. What happens at it
/// answers only while IsOpen: people walk past it, too.
template <class Thing>
class SeatAt : public Thing {
public:
    engine::Event<bool> onSeated;  // false: got up again

    void OnInteract(ICharacter& character) override {
        if (isOpen || !this->InteractionEnabled() || !CanSit()) return;
        Thing::OnInteract(character);
        isOpen = true;
        this->SetInteractionEnabled(false);
        core::ScreenWishes wishes = Wishes();
        wishes.camera = seat;
        wishes.back = [this] { Back(); };
        core::OpenScreens::Open(this, std::move(wishes));
        OnSeated();
        onSeated.Raise(true);
    }

    void Close() {
        if (CanLeave()) GetUp();
    }

    bool IsOpen() const { return isOpen; }

protected:
    void WhenDisabled() override { GetUp(); }

    virtual void OnSeated() {}
    virtual void OnLeft() {}  // also when a scene ends, and what it refers to may be gone
    virtual bool CanSit() { return true; }
    virtual bool CanLeave() const { return true; }
    virtual void Back() { Close(); }  // Escape
    /// What its screen changes besides the view.
    virtual core::ScreenWishes Wishes() const { return {.hud = core::Hud::None}; }

    /// With a VirtualCamera, switched off in the data. Without one, the player looks on from where they stand.
    engine::Ref<engine::SceneObject> seat;

private:
    void GetUp() {
        if (!std::exchange(isOpen, false)) return;
        OnLeft();
        core::OpenScreens::Close(this);
        this->SetInteractionEnabled(true);
        onSeated.Raise(false);
    }

    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(SeatAt, (Thing), (onSeated, Close), (seat), ())
};

using Seat = SeatAt<Interactable>;

}  // namespace player
