#pragma once

#include "engine/graphics/Picture.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Texture;
class RenderTarget;

/// How pictures are painted whose names begin alike.
struct PaintTraits {
    bool repeats = true;
    bool onAnyThread = false;  // several of them can be painted at once, while the main thread waits
};

/// A picture that surfaces, sprites and screens wear. It exists without a window, too: the card gets its copy when it
/// is first drawn, and again after Changed().
///
///     Image::Get("shop/poster")                        data/textures/shop/poster.png or .jpg
///     model.OwnMaterial("Face").SetImage(Image::Make(painted));
class Image {
public:
    /// Shared by all who ask for the name; "white" is plain white. A missing or broken file gives one line in the log
    /// and a checkered picture.
    static std::shared_ptr<Image> Get(std::string_view name);
    /// Null when nobody has asked for it yet.
    static std::shared_ptr<Image> Known(std::string_view name);
    static std::shared_ptr<Image> Make(Picture picture, bool repeats = true);
    /// A picture that a camera draws: set it as Camera::target, and show it anywhere.
    static std::shared_ptr<Image> MakeTarget(int width, int height);

    /// Names that begin with `prefix` are painted by `paint` instead of read from a file: "card:" with "card:falcon".
    /// It gets what stands behind the prefix, and may throw.
    static void AddSource(std::string prefix, std::function<Picture(std::string_view rest)> paint,
                          PaintTraits traits = {});
    static bool IsPainted(std::string_view name);
    /// Finds or paints many at once, so that Get has them ready.
    static void Prepare(std::vector<std::string> names);

    explicit Image(Picture picture, bool repeats = true);
    ~Image();

    int Width() const { return width; }
    int Height() const { return height; }
    /// The pixels in memory. Call Changed() after painting on them. Empty for what a camera draws.
    Picture picture;
    void Changed() { stale = true; }
    /// Only these pixels, for what is painted on every frame.
    void Changed(int x, int y, int changedWidth, int changedHeight);
    /// What is on the card: for a target what its camera drew last. Without a window a transparent picture.
    Picture Read() const;

    // For drawing; there must be a window.
    const Texture& OnCard();
    RenderTarget* Target();  // null when this is no target

    /// After the settings for textures have changed.
    static void Renew();
    /// Frees what is on the card, of all images; the window closes.
    static void ForgetCard();
    /// Forgets the names; the next Get reads the files again.
    static void Clear();

private:
    int width, height;
    bool repeats, isTarget = false, stale = true;
    struct Part {
        Int2 from, to;
    };
    std::vector<Part> changed;  // since the card got its copy
    std::unique_ptr<Texture> texture;
    std::unique_ptr<RenderTarget> target;
};

}  // namespace engine
