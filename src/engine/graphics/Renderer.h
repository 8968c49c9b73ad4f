#pragma once

#include "engine/graphics/Camera.h"
#include "engine/object/Event.h"

namespace engine {

struct Picture;

/// What a frame sent to the card, and how much of the baked light was ready, 0..1.
struct FrameReport {
    int calls = 0, triangles = 0;
    float light = 1;
};

/// Draws the frame: for each camera the world, then whatever listens here, then the interface over everything. Without
/// a window it does nothing.
class Renderer {
public:
    /// The world of one camera is drawn and its depth still there: texts and canvases that stand in the world, or hang
    /// in front of this camera. `view.projection * view.toCamera` brings them onto the card.
    static inline Event<const Camera&, const View&> cameraDrawn;
    /// The window is in use and shows the finished world; depth is off. Draw the interface in pixels, y up.
    static inline Event<Int2> interfaceTurn;
    /// The window closes: free what is on the card.
    static inline Event<> cardForgotten;

    /// The size of the picture in pixels; 1280 x 720 without a window.
    static Int2 ScreenSize();

    /// Behind a screen that stops the game the world stands still: Kept shows its last picture again, which costs next
    /// to nothing; behind one that covers all, it is None. The interface sets it in every frame.
    enum class Backdrop { Live, Kept, None };
    static inline Backdrop backdrop = Backdrop::Live;
    /// A scene is being set up, behind a cover: what is in it now is neither merged nor lit until this is false again.
    static inline bool awaitsScene = false;
    /// For developers: draws only the edges of the world's triangles.
    static inline bool asLines = false;

    /// What the frame that was drawn last looks like, interface included. Ask in an end-of-frame routine. Transparent
    /// without a window.
    static Picture Screenshot();
    /// For Camera::TakePicture.
    static Picture TakePicture(const Camera& camera, Int2 size);
    /// Who drew the world on the screen last; null when there were several.
    static const Camera* LastCamera();
    /// What a camera drew on the screen last, much faster than a new picture; empty when it wasn't the only one there.
    static Picture LastPicture(const Camera& camera, Int2 size);

    static const FrameReport& LastFrame() { return report; }

    static void DrawFrame();  // for the frame loop
    /// Frees what is on the card; the window closes.
    static void ForgetCard();

    class Card;

private:
    static inline FrameReport report;
};

}  // namespace engine
