#pragma once

#include "player/Interactable.h"

namespace shopfloor {

/// The sign at the shop's door. Opening it in the morning starts the day; closing it keeps customers out, but the clock
/// runs on. Plays the AudioSource beside it.
class MarketOpenSign : public player::Interactable {
public:
    void Open() { Show(true); }
    void Close() { Show(false); }
    bool IsOpen() const { return open; }

    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    void WhenEnabled() override;

private:
    void OnGameLoad();
    void Show(bool isOpen);

    bool open = false;
    engine::Ref<engine::Transform> openCloseLed;  // turns with each flip
    /// What hangs on it; one of them is seen, from the street as well as from inside.
    engine::Ref<engine::SceneObject> openFace, closedFace;

    BOOST_DESCRIBE_CLASS(MarketOpenSign, (player::Interactable), (Open, Close), (),
                         (openCloseLed, openFace, closedFace))
};

}  // namespace shopfloor
