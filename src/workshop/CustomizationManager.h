#pragma once

#include "core/Singletons.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "workshop/Paintable.h"

#include <filesystem>

namespace engine {
class FileChoice;
struct FileQuestion;
}  // namespace engine

namespace workshop {

/// The painting screen: it lies over the world while something is painted, and hands what its buttons say to that
/// thing.
class CustomizationManager : public core::pinnacrest::Singleton<CustomizationManager> {
public:
    engine::Ref<Paintable> paintable;  // none: nothing is painted
    bool StopExitButton = false;       // a window of the desktop is open, to which Escape belongs

    /// `view`: with the camera that looks at it.
    void ActivePaintArea(Paintable& painted, engine::SceneObject& view);
    /// Tools stand on the side on which one begins to read: lets this view show the thing on the other.
    static void MakeRoomForTools(engine::SceneObject& view, const engine::Transform& thing);
    void DisablePaintArea();
    /// Whether a game that was saved then lacks strokes: some are new, or were kept only afterwards.
    bool HasStrokesSince(double saved) const;

    // Its buttons.
    void Leave();  // asks first whether to keep what is new
    void SavePaintTexture();
    void KeepLastStrokes();  // if there are any
    void ResetPaintTexture();
    void ImportImage();
    void SaveTexture();

    /// Waits for the player to choose a file; none when there was none. Pages start their routines on this component:
    /// their own would end with a change of the page.
    ///
    ///     std::filesystem::path file;
    ///     co_await Choose({.title = "..."}, file);
    engine::Routine Choose(engine::FileQuestion question, std::filesystem::path& file);
    /// Pictures that can be read, and where to begin to look.
    static engine::FileQuestion PictureQuestion(const char* title);

protected:
    void WhenCreated() override;

private:
    engine::Routine Import();
    engine::Routine Export();

    engine::Ref<engine::SceneObject> parent;  // all that is seen
    engine::Ref<engine::SceneObject> hint;    // for what can be turned
    double keptAt = 0;

    BOOST_DESCRIBE_CLASS(CustomizationManager, (engine::Component),
                         (Leave, SavePaintTexture, ResetPaintTexture, ImportImage, SaveTexture), (), (parent, hint))
};

}  // namespace workshop
