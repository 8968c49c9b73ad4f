#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

enum class SurfaceKind { Plain, Paper, Card, Well, Night, Board, Scrim, Sign, Awning, Key, Ruled };
BOOST_DESCRIBE_ENUM(SurfaceKind, Plain, Paper, Card, Well, Night, Board, Scrim, Sign, Awning, Key, Ruled)

/// What things stand on: Paper for all that the player operates, Card and Well on it, Night over the world, Scrim under
/// a panel that stops the game; for evenings a Board under an Awning with a Sign; Key is the cap of a key, Ruled a line
/// of a list with a rule below it. Each kind brings its colour, border, corners and shadow; what is set here replaces
/// that.
class Surface : public Graphic {
public:
    SurfaceKind kind = SurfaceKind::Plain;
    std::optional<ThemeColor> borderColor;
    std::optional<Length> border, radius;
    std::optional<std::string> shadow;  // by its name in the theme; "" for none

    /// Nothing of what lies behind its rectangle is seen.
    bool IsSolid() const;

    void Paint(Brush& brush, Vec2 size) const override;

protected:
    Color OwnColor() const override;
    bool CatchesByItself() const override;

    BOOST_DESCRIBE_CLASS(Surface, (Graphic), (kind, borderColor, border, radius, shadow), (), ())
};

}  // namespace engine
