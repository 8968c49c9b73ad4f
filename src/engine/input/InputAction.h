#pragma once

#include "engine/data/Asset.h"
#include "engine/input/Key.h"

#include <map>

namespace engine {

enum class InputSource { Keys, PointerMovement, PointerPosition, Wheel };
BOOST_DESCRIBE_ENUM(InputSource, Keys, PointerMovement, PointerPosition, Wheel)

/// Something that the player can do, with the keys for it. They stand in data/assets/input:
///
///     { "InputAction": {
///         "interact": { "group": "play", "keys": ["E", "Mouse0"] },
///         "move":     { "group": "play", "axes": { "W": [0, 1], "S": [0, -1], "A": [-1, 0], "D": [1, 0] } },
///         "look":     { "group": "play", "source": "PointerMovement", "scale": 0.1 } } }
///
/// A component holds it as Ref<InputAction>, listens while it is enabled, or asks each frame:
///
///     interact->performed.Add(this, &Hands::Grab);          // in WhenEnabled
///     const Vec2 way = move->Value2();                       // in EachFrame
///
/// Events come before the frame's updates. An action that is switched off lets go: it is cancelled, and its value is 0.
/// A button that is still held when its action is switched on again counts from its next press.
class InputAction final : public Asset {
public:
    Event<InputAction*> started;    // a button went down, a value left 0
    Event<InputAction*> performed;  // right after started, and whenever the value has changed
    Event<InputAction*> cancelled;  // let go

    float scale = 1;  // multiplies the value

    float Value() const { return Value2().x; }  // a button: 0 or 1
    Vec2 Value2() const;
    bool IsPressed() const { return Value2() != Vec2(0); }
    bool WasStarted() const { return startedNow; }  // in this frame
    bool WasCancelled() const { return cancelledNow; }

    /// On when its own switch is on and nobody blocks it. Blocks are counted: each is taken back by one Unblock.
    bool IsEnabled() const { return enabled && blocks == 0; }
    void SetEnabled(bool on) { enabled = on; }
    void Block() { ++blocks; }
    void Unblock() { blocks -= blocks > 0; }
    void ClearBlocks() { blocks = 0; }

    /// All actions of that group, to be switched or blocked together.
    static std::vector<InputAction*> InGroup(std::string_view group);

    /// The first of its keys; None for an action of the pointer.
    Key MainKey() const;
    /// Whether it is this key that players know it by: its first one, or any of its axes.
    bool IsKnownBy(Key key) const { return axes.empty() ? key == MainKey() : axes.contains(key); }
    std::string KeyText() const;  // for players: "E", "Left Shift"; of axes "W/A/S/D"
    /// Another key in place of `old`.
    void Rebind(Key old, Key next);
    void ResetKeys();  // to those of the data file

    // For Input, which tells all actions of these in this order.
    static void StartFrame();
    static void TakeKey(Key key, bool down);
    static void TakePointer(Vec2 position, Vec2 movement, Vec2 wheel);
    static void ResetAll();

private:
    void WhenLoaded() override;
    void Change(Vec2 next);
    void Move(Vec2 movement);
    bool AnyKeyDown() const;
    Vec2 SumOfAxes() const;

    std::string group;
    InputSource source = InputSource::Keys;
    std::vector<Key> keys;     // of a button
    std::map<Key, Vec2> axes;  // what each key adds to the value
    bool enabled = true;

    struct Defaults {
        std::vector<Key> keys;
        std::map<Key, Vec2> axes;
        float scale;
        bool enabled;
    };
    Defaults defaults;  // as the data file has them
    int blocks = 0;
    Vec2 value{0};  // without scale
    bool startedNow = false, cancelledNow = false;

    BOOST_DESCRIBE_CLASS(InputAction, (Asset), (started, performed, cancelled, scale, SetEnabled, Block, Unblock), (),
                         (group, source, keys, axes, enabled))
};

}  // namespace engine
