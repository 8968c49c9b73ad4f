#pragma once

#include "engine/graphics/Window.h"

namespace engine {

enum class Smoothing { Off, Fast, Samples2, Samples4, Samples8 };  // Fast: edges are found and blurred afterwards
BOOST_DESCRIBE_ENUM(Smoothing, Off, Fast, Samples2, Samples4, Samples8)
enum class ShadowKind { None, Hard, Soft };
BOOST_DESCRIBE_ENUM(ShadowKind, None, Hard, Soft)

/// What the player can set, changed at any time:
///
///     GraphicsSettings settings = GraphicsSettings::Current();
///     settings.shadows = ShadowKind::Hard;
///     GraphicsSettings::Apply(settings);
struct GraphicsSettings {
    Int2 resolution{1280, 720};  // of the window, or of the display in full screen
    WindowMode windowMode = WindowMode::Windowed;
    int refreshRate = 0;  // in full screen; 0 for the display's own
    bool verticalSync = false;
    int frameCap = 0;       // pictures a second; 0 for no limit
    float renderScale = 1;  // the world is drawn this much smaller or larger than the window, 0.25..2
    Smoothing smoothing = Smoothing::Fast;
    ShadowKind shadows = ShadowKind::Soft;
    int shadowSize = 2048;      // pixels along a side of the sun's shadow map
    float shadowDistance = 21;  // metres from the eye as far as the sun casts them; the farther, the coarser
    int textureReduction = 0;   // how often textures are halved, 0..3
    float brightness = 0;       // in stops: 1 is twice as bright

    bool operator==(const GraphicsSettings&) const = default;

    static const GraphicsSettings& Current();
    /// Values out of range are held to it. Without a window they are kept for the next one.
    static void Apply(const GraphicsSettings& settings);
};

}  // namespace engine
