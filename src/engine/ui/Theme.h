#pragma once

#include "engine/base/math.h"
#include "engine/data/Type.h"

#include <string>
#include <string_view>

namespace engine {

/// The look of all screens, read from data/theme.json: colours, lacquers, sizes and times by name, so that sixty
/// screens written by different people are of one kind.
///
///     Theme::GetColor("inkSoft")                 a colour
///     Theme::GetColor("sun.tint")                a part of a lacquer; "sun" alone is its face
///     Theme::GetColor("rarity.rare.tint 50%")    any other colour of the file, with less opacity
///     Theme::Number("button.normal.height")      any number of the file
class Theme {
public:
    /// An unknown name is noted once in the log, and gives a colour that nobody can overlook.
    static Color GetColor(std::string_view name);
    static bool FindColor(std::string_view name, Color& out);

    struct Lacquer {
        Color face, hover, pressed, lip, tint, text;
    };
    static const Lacquer& GetLacquer(std::string_view name);

    /// "body", "heading": the size of the letters and the height of a line.
    struct Type {
        float size = 20, line = 25;
    };
    static const Type& GetType(std::string_view name);

    struct Shadow {
        float y = 0, blur = 0;  // how far down it falls, and how soft its edge is
        Color color;
    };
    static const Shadow& GetShadow(std::string_view name);

    /// 0, and a note in the log, when the file has no such number.
    static float Number(std::string_view path);
    static const std::string& Word(std::string_view path);  // "" when it is none
    static bool Has(std::string_view path);

    /// The eases of its motions: "outQuad", "outBack 1.4". `t` is 0..1.
    static float Ease(std::string_view curve, float t);

    /// Replaces every movement by a short fade; a setting of the player.
    static inline bool calm = false;
};

/// A colour in a screen's file: a name of the theme, "inkSoft" or "white 50%".
struct ThemeColor : Color {
    ThemeColor() = default;
    ThemeColor(Color color) : Color(color) {}
    ThemeColor(const char* name) : Color(Theme::GetColor(name)) {}
};
void ReadData(const Json& value, ThemeColor& out, DataReader& reader);

/// A length in a screen's file, in canvas units: a number, or a name from the theme's `space` or `radius`.
struct Length {
    float units = 0;

    Length() = default;
    Length(float units) : units(units) {}
    operator float() const { return units; }
};
void ReadData(const Json& value, Length& out, DataReader& reader);

/// Room at the four sides. In data one length for all, or [sides, top and bottom], or [left, top, right, bottom].
struct Margin {
    Length left, top, right, bottom;
};
void ReadData(const Json& value, Margin& out, DataReader& reader);

}  // namespace engine
