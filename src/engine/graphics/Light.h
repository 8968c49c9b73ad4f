#pragma once

#include "engine/data/Asset.h"
#include "engine/object/Component.h"

namespace engine {

/// Everything that changes with the time of day. Colours are linear: a white wall lit with 1 is bright.
struct LightOfDay {
    Vec3 sun{2.84f, 2.55f, 2.10f};  // what the sun adds where it falls
    Vec3 day{1.05f, 1.06f, 1.08f};  // strength of the baked daylight
    Vec3 lamps{0.92f};              // and of the baked lamplight
    float night = 0;                // lit windows and bulbs
    float exposure = 0.64f;
    float otherSide = 1.25f;  // exposure of what lies beyond the windows, as a factor
    Vec3 fog{0.72f, 0.86f, 0.95f};
    Vec3 above{0.80f, 0.75f, 0.65f}, horizon{1.10f, 1.05f, 0.95f}, below{0.45f, 0.33f, 0.22f};  // seen in shiny things
    float strip = 3.5f;  // the lamp that is mirrored in lacquer

    BOOST_DESCRIBE_CLASS(LightOfDay, (),
                         (sun, day, lamps, night, exposure, otherSide, fog, above, horizon, below, strip), (), ())
};
LightOfDay Blend(const LightOfDay& from, const LightOfDay& to, float share);

/// The light of a place at a time, by name: data/assets/light.json.
class LightSetting : public Asset, public LightOfDay {
    BOOST_DESCRIBE_CLASS(LightSetting, (Asset, LightOfDay), (), (), ())
};

/// The light of the scene. The clock sets `evening`; between inside and outside it changes by itself when the camera
/// goes through a door. A scene without this component has the light of a shop at noon.
class Daylight : public Component {
public:
    /// 0: day. 1: evening, without sun, with lit lamps.
    void SetEvening(float share) { evening = Clamp01(share); }
    float Evening() const { return evening; }
    /// How far the evening has turned into night, 0..1.
    void SetNight(float share) { night = Clamp01(share); }
    float Night() const { return night; }

    static Daylight* Current();  // null when there is none
    /// For a camera that is so far inside a room, 0..1, with the room's own setting if it has one.
    static LightOfDay Now(float inside, const LightSetting* ofRoom = nullptr, bool hasOpenings = true);

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    float evening = 0, night = 0;
    Ref<LightSetting> outside, indoors;  // by day
    /// In the evening; rooms then, and the street late at night, may have a light of their own.
    Ref<LightSetting> atNight, indoorsAtNight, lateAtNight;

    BOOST_DESCRIBE_CLASS(Daylight, (Component), (SetEvening, SetNight), (),
                         (evening, night, outside, indoors, atNight, indoorsAtNight, lateAtNight))
};

/// The inside of a building, a box round this object's place. What is in it is drawn from outside only as far as it can
/// be seen through its openings, and the other way round; lamplight bounces in it; its lamps are switched together.
///
///     "Room": { "size": [12, 3.3, 9], "openings": [ { "center": [-2, 1.6, -4.5], "size": [6.8, 2.1, 0.3] } ] }
class Room : public Component {
public:
    struct Opening {
        Vec3 center{0}, size{1};    // within the room's space
        Ref<SceneObject> closedBy;  // nobody sees through it while this is there
        BOOST_DESCRIBE_CLASS(Opening, (), (center, size, closedBy), (), ())
    };

    Bounds GetBounds() const;
    std::vector<Bounds> Openings() const;                   // in the world
    bool HasOpenings() const { return !openings.empty(); }  // a stage has none: no hour of the day is seen there
    /// Strength of its lamps, 0..1. A light switch tweens it.
    void SetLamps(float strength) { lamps = Clamp01(strength); }
    float Lamps() const { return lamps; }
    LightSetting* Setting() const { return light; }

    static const std::vector<Room*>& All();
    static unsigned Changes() { return changes; }  // rises whenever a room comes or goes
    /// The one around a point, or null outdoors.
    static Room* At(Vec3 point);

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    Vec3 size{4, 3, 4}, center{0, 1.5f, 0};
    std::vector<Opening> openings;
    float lamps = 1;
    Ref<LightSetting> light;
    static inline unsigned changes = 1;

    BOOST_DESCRIBE_CLASS(Room, (Component), (SetLamps), (), (size, center, openings, lamps, light))
};

/// A lamp that stands still. Its light is baked: any number costs nothing in a frame, but switching goes by rooms.
class LampLight : public Component {
public:
    Vec3 color{2.3f, 2.0f, 1.61f};  // linear, times its strength
    Vec3 bulb{0};                   // where the light is, from the object's place
    /// The glow around it: half its width in metres (0: none), its colour, and its strength by day and in the evening.
    float glowSize = 0.42f;
    Color glowColor = Color::Hex(0xFFDFA6);
    float glowByDay = 0.16f, glowAtNight = 0.35f;

    static const std::vector<LampLight*>& All();
    static unsigned Changes() { return changes; }  // rises whenever a lamp comes or goes

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    static inline unsigned changes = 1;

    BOOST_DESCRIBE_CLASS(LampLight, (Component), (), (color, bulb, glowSize, glowColor, glowByDay, glowAtNight), ())
};

/// A light that moves, flickers or is switched by itself: a fire, a torch. The four nearest are worked out in each
/// frame; they cast no shadows.
class MovingLight : public Component {
public:
    void SetStrength(float value) { strength = value; }
    void SetRange(float metres) { range = metres; }
    void SetColor(Color value) { color = value; }
    float Strength() const { return strength; }
    float Range() const { return range; }
    Color GetColor() const { return color; }
    float Beam() const { return beam; }

    static const std::vector<MovingLight*>& All();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    Color color;
    float strength = 1;  // 1 lights a white wall brightly from 1 m
    float range = 5;     // metres; nothing beyond
    float beam = 0;      // degrees from the object's forward to the edge of its light; 0: it shines all round

    BOOST_DESCRIBE_CLASS(MovingLight, (Component), (SetStrength, SetRange, SetColor), (),
                         (color, strength, range, beam))
};

}  // namespace engine
