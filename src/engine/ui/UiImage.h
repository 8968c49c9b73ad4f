#pragma once

#include "engine/ui/Graphic.h"

#include <memory>

namespace engine {

class Image;

enum class FillWay { Right, Left, Up, Down, Round };  // Right: from the side on which the language begins to read
BOOST_DESCRIBE_ENUM(FillWay, Right, Left, Up, Down, Round)

/// A picture on a canvas: an icon of the theme, a texture of data/textures, or any Image. Without a picture it is a
/// plain rectangle, for bars and lines.
class UiImage : public Graphic {
public:
    /// "icon:cart", or a texture as Image::Get finds it.
    const std::string& GetPicture() const { return picture; }
    void SetPicture(std::string name);
    void SetImage(std::shared_ptr<Image> value);
    const std::shared_ptr<Image>& GetImage() const;

    /// How much of it is shown, 0..1.
    float Fill() const { return fill; }
    void SetFill(float value) { fill = value; }

    FillWay fillWay = FillWay::Right;
    bool keepAspect = true;  // fits into the element instead of being stretched
    bool covers = false;     // fills the element, and what stands out is cut off
    Length radius;           // rounds the corners
    std::string plate;       // a lacquer: the icon stands on a rounded plate of it

    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

private:
    std::string picture;
    float fill = 1;
    mutable std::shared_ptr<Image> image;

    BOOST_DESCRIBE_CLASS(UiImage, (Graphic), (SetPicture, SetFill, fillWay, keepAspect, covers, radius, plate), (),
                         (picture, fill))
};

}  // namespace engine
