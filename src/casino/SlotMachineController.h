#pragma once

#include "engine/object/object.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Routine.h"
#include "engine/time/Tween.h"

#include <span>

namespace casino {

class CasinoTable;

/// The reels of the slot machine, and what they bring.
class SlotMachineController : public engine::Component {
public:
    static constexpr int faces = 8, symbols = 4;  // of a reel; face k and k + 4 carry symbol k

    /// Dollars for the faces that are seen; 0 when they bring nothing.
    static int Prize(std::span<const int> shown);

    /// Somebody has paid for a pull and is about to make it.
    void Begin(int paid);
    void StartSpin();
    /// From then on until the reels are back.
    bool IsBusy() const { return isBusy; }
    engine::Event<> onFree;
    /// See CasinoTable: the price, until the reels are drawn; then the prize.
    int Owed() const { return owed; }

protected:
    void WhenCreated() override;

private:
    engine::Tween Turn(std::size_t reel, int toFace, float seconds);
    void Show();
    engine::Routine SetMachine();

    engine::Ref<CasinoTable> table;
    std::vector<engine::Ref<engine::Transform>> spinList;
    engine::Ref<engine::AudioSource> spinning;  // as long as they turn

    std::vector<int> rest;  // the face that each reel shows while nobody plays

    std::vector<int> now;  // and the one it shows, or is going to show
    int turning = 0;       // reels of the current spin
    bool isBusy = false;
    int price = 0, owed = 0;

    BOOST_DESCRIBE_CLASS(SlotMachineController, (engine::Component), (), (), (table, spinList, spinning, rest))
};

}  // namespace casino
