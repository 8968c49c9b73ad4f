#pragma once

#include "engine/ui/Element.h"

#include <memory>

namespace engine {

class Brush;
class Image;

/// Something that is seen on a canvas. Derive from it to show what no component here can: a chart, a wheel of fortune.
class Graphic : public Component {
public:
    /// Multiplied with everything that it shows.
    Color Tint() const { return tint; }
    void SetTint(Color value) { tint = value; }
    void SetAlpha(float alpha) { tint.a = alpha; }

    /// Whether it stops the pointer, which otherwise goes through to what lies behind.
    bool catchesPointer = false;

    /// What its content wants; `width` is what there is, or below 0 when that is open.
    virtual Vec2 PreferredSize(float width) const;
    /// Shows it within 0, 0 .. size, y up.
    virtual void Paint(Brush& brush, Vec2 size) const = 0;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

    ThemeColor tint;

    BOOST_DESCRIBE_CLASS(Graphic, (Component), (SetTint, SetAlpha), (catchesPointer), (tint))
};

enum class SurfaceKind { Plain, Paper, Card, Well, Night, NightSolid, Scrim, Sign, Awning, Key };
BOOST_DESCRIBE_ENUM(SurfaceKind, Plain, Paper, Card, Well, Night, NightSolid, Scrim, Sign, Awning, Key)

/// What things stand on: paper for all that the player operates, cards and wells on it, night over the world. Each kind
/// brings its colour, border, corners and shadow; what is set here replaces that. Sign and Awning are for evening
/// boards, Key is the cap of a key.
class Surface : public Graphic {
public:
    SurfaceKind kind = SurfaceKind::Plain;
    std::optional<ThemeColor> color, borderColor;
    std::optional<Length> border, radius;
    std::optional<std::string> shadow;  // by its name in the theme; "" for none

    void SetColor(Color value) { color = value; }

    Surface();
    void Paint(Brush& brush, Vec2 size) const override;

    BOOST_DESCRIBE_CLASS(Surface, (Graphic), (SetColor), (kind, color, borderColor, border, radius, shadow), ())
};

enum class FillWay { None, Right, Left, Up, Down, Round };
BOOST_DESCRIBE_ENUM(FillWay, None, Right, Left, Up, Down, Round)

/// A picture on a canvas: an icon of the theme, a texture of data/textures, or any Image.
class UiImage : public Graphic {
public:
    /// By name: "icon:cart", or a texture as Image::Get finds it. Empty: a plain rectangle, for bars and lines.
    const std::string& GetPicture() const { return picture; }
    void SetPicture(std::string name);
    void SetImage(std::shared_ptr<Image> value);
    const std::shared_ptr<Image>& GetImage() const { return image; }

    /// How much of it is shown, 0..1, when it has a way to fill.
    float Fill() const { return fill; }
    void SetFill(float value) { fill = value; }

    FillWay fillWay = FillWay::None;  // Right: from the side on which the language begins to read
    bool keepAspect = true;           // fits into the element instead of being stretched
    /// Pixels at the edges of the picture that keep their size when it is stretched: for frames.
    Margin slice;
    Length radius;      // rounds the picture's corners
    std::string plate;  // a lacquer: the icon stands on a rounded plate of it

    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

private:
    std::string picture;
    mutable std::shared_ptr<Image> image;
    float fill = 1;

    BOOST_DESCRIBE_CLASS(UiImage, (Graphic), (SetPicture, SetFill), (fillWay, keepAspect, slice, radius, plate),
                         (picture, fill))
};

/// A ring that fills clockwise from the top: how long a key is held, how far a level is.
class ProgressRing : public Graphic {
public:
    float Value() const { return value; }
    void SetValue(float share) { value = share; }  // 0..1
    bool onNight = false;                          // stands over the world or on a dark surface
    std::optional<ThemeColor> color;

    void Paint(Brush& brush, Vec2 size) const override;

private:
    float value = 0;

    BOOST_DESCRIBE_CLASS(ProgressRing, (Graphic), (SetValue), (onNight, color), (value))
};

}  // namespace engine
