#pragma once

#include "engine/data/Asset.h"
#include "engine/graphics/mesh.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Image;

/// How a surface looks. The shared ones stand in data/assets/materials.json and in any other file of assets; a part of
/// a shape wears the one that its slot is named after, unless its Model says otherwise:
///
///     { "Material": { "floor": { "color": "#E4B27D", "texture": "shop/planks", "finish": "satin" },
///                     "screen": { "texture": "computer/desktop", "glow": 0.9 } } }
///
/// Changing a shared material changes all that wear it; Model::OwnMaterial gives an object a copy of its own.
class Material final : public Asset {
public:
    Material() = default;
    /// A copy of the look, for whoever keeps it.
    explicit Material(const Material& other);

    /// The shared one of this name. A painted picture needs none: its name stands for a material that wears it. Plain
    /// white with a line in the log when there is neither.
    static Material& Get(std::string_view name);
    /// Shows the paint of the corners as it is.
    static Material& Plain();

    /// Multiplied with the paint of each corner; opacity below 1 lets through what is behind.
    Color GetColor() const { return color; }
    void SetColor(Color value);
    void SetOpacity(float value) { SetColor(color.WithAlpha(value)); }
    /// Whether one sees through it.
    bool IsClear() const { return clear || color.a < 1; }

    /// None: plain colour.
    const std::shared_ptr<Image>& GetImage() const;
    void SetImage(std::shared_ptr<Image> value);
    void SetTexture(std::string name);  // the same by name, "" for none
    const std::string& Texture() const { return texture; }

    /// Moves the picture over the surface, in shares of its size.
    Vec2 TextureOffset() const { return offset; }
    void SetTextureOffset(Vec2 value);

    /// How much of its own colour the surface sends out without any light: 0 none, 1 a lit screen.
    float Glow() const { return glow; }
    void SetGlow(float value);
    /// Like glow, but only in the evening: lamps and lit windows.
    float GetNightGlow() const { return nightGlow; }

    /// None: as the corners say. In data a name or four numbers: matt, satin, lacquer, metal, glass.
    const std::optional<Finish>& GetFinish() const { return finish; }
    void SetFinish(std::optional<Finish> value);
    static bool FindFinish(std::string_view name, Finish& out);

    /// What it throws back of the light that falls on it, for the baker.
    Color Bounce() const { return {color.r * bounce.r, color.g * bounce.g, color.b * bounce.b, color.a}; }

    /// By the name in data: "glow", "opacity", "offsetX", "offsetY"; "color". False when there is no such value.
    bool Set(std::string_view name, float value);
    bool Set(std::string_view name, Color value);

    /// Rises whenever any material is changed.
    static unsigned Changes() { return changes; }
    unsigned Version() const { return version; }

private:
    void Changed() { ++version, ++changes; }

    Color color;
    std::string texture;
    /// The texture's colour as seen from afar: a wooden floor warms the walls with it.
    Color bounce;
    Vec2 offset{0};
    /// Added to the offset in the evening: a texture can hold a window by day beside the same window lit.
    Vec2 nightOffset{0};
    bool clear = false;  // its texture's own opacity counts, too; otherwise only the colour's does
    float glow = 0;
    /// Like glow, but only in the evening: lamps and lit windows.
    float nightGlow = 0;
    std::optional<Finish> finish;
    mutable std::shared_ptr<Image> image;  // of `texture`, once it was asked for
    unsigned version = 1;
    const void* owner = nullptr;  // the model that has this for itself
    static inline unsigned changes = 1;
    friend class Model;
    friend class Scenery;

    BOOST_DESCRIBE_CLASS(Material, (Asset), (), (),
                         (color, texture, bounce, clear, offset, nightOffset, glow, nightGlow, finish))
};

}  // namespace engine
