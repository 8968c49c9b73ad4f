#pragma once

#include "core/record/CarPaintsSaveDataHolder.h"
#include "engine/graphics/Model.h"
#include "engine/painting/MeshPainter.h"

#include <optional>

namespace workshop {

/// Something that is painted by hand. While that goes on, its model wears a picture of its own; what comes of it is the
/// business of those who derive from this.
class Paintable : public engine::Component {
public:
    int slot = 0;                     // of the model's materials
    int width = 1024, height = 1024;  // pixels of the painting

    /// From now on it can be painted on. It begins with how it looks.
    void SetComponents();
    void UnSetComponents();
    bool IsBeingPainted() const { return painter.has_value(); }
    /// Only while it is being painted.
    engine::MeshPainter& Painter() { return *painter; }
    /// A ray of the world as the painter takes it.
    engine::Ray ToOwn(const engine::Ray& world) const;
    /// Of its longest side, as the painter measures: brushes and stickers go by it.
    float Length() const;

    /// Keeps it as it looks now.
    void SavePaint();
    /// As it came, or as a picture of the player's own. Both are kept at once; undoing them gives back what was kept
    /// before, unless the player has kept something since.
    void ResetPaint();
    void ImportPaint(const engine::Picture& picture);
    bool IsKept();  // all that is painted on it
    /// Painting is over. What wasn't kept is gone.
    virtual void ClosePaint() = 0;

    /// The player drags beside it, so many pixels to the right and down; false: it stands still.
    virtual bool Turn(engine::Vec2 /*pixels*/) { return false; }
    /// A toy car, or the card of one: it can also be a sticker.
    virtual bool IsCar() const { return false; }
    virtual engine::Picture TakePicture(int size) { return {size, size}; }

protected:
    engine::Model& GetModel() const { return Need<engine::Model>(); }
    virtual core::CarPaintTextureSaveData& Record() = 0;
    virtual void WhenRecordChanged() {}
    /// How the record says that it looks; without one, as it came.
    virtual engine::Picture Kept() = 0;

private:
    engine::Picture Start();  // Kept, in the size of the painting
    void Keep();
    void GiveBackWhenUndone(core::CarPaintTextureSaveData before);

    std::optional<engine::MeshPainter> painter;
    int timesKept = 0;  // by the player

    BOOST_DESCRIBE_CLASS(Paintable, (engine::Component), (), (), (slot, width, height))
};

}  // namespace workshop
