#pragma once

#include "collection/opening/PlayerCamChange.h"
#include "core/catalogue/ProductData.h"
#include "engine/time/Routine.h"

namespace collection {

/// A box from the player's hand that is being opened on the stage. It comes before the eyes and waits for a click.
/// Nothing is given away before its lid opens: until then it can be closed again.
class OpenedBox : public engine::Component {
public:
    enum class State { Coming, Shut, CardsFlying, Turning, Counting, Finished, Leaving, Gone };

    engine::Ref<core::ProductScriptableObjects> boxData;
    bool progressingOpenChoose = false;  // goes its way by itself

    State GetState() const { return state; }
    bool IsOpen() const { return state >= State::CardsFlying; }

    /// From where the player holds `inHand`.
    void OpenBox(const engine::Transform& inHand);
    /// One that is still shut goes back there; one whose cards have all been seen sends them into the collection.
    void CloseBoxOpening();

protected:
    static PlayerCamChange& Stage() { return *PlayerCamChange::Instance(); }
    static SpecialCarOpenUI& Panel() { return *Stage().specialBoxOpenUI; }

    virtual void StartDataIns() = 0;        // what is in it
    virtual engine::Routine Opening() = 0;  // from the lid until State::Leaving is over
    void EachFrame() override;

    State state = State::Coming;
    bool clicked = false;  // in this frame, and not on a button

private:
    engine::Routine Come();
    engine::Routine Tremble();

    BOOST_DESCRIBE_CLASS(OpenedBox, (engine::Component), (), (), ())
};

}  // namespace collection
