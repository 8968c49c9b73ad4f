#pragma once

#include "cars/ToyCars.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Shapes.h"

#include <memory>
#include <string>

namespace core {
struct CarPaint;
}

namespace collection {

/// How a toy car looks: as it came, or as the player painted it. Whoever shows one asks here for the name of its shape
/// or picture, and need do no more: what is shown already follows when the player paints it.
///
///     model->SetShape(CarLook::OnCard(car->specialId));
///     picture->SetPicture(CarLook::Icon(car->specialId));
class CarLook {
public:
    // Shapes.
    static std::string Loose(int car);
    static std::string OnCard(int car);   // in its pack
    static std::string Blister(int car);  // the card, with room for a loose one
    static std::string BareCard(int car);
    static std::string Racing(int car);  // without wheels
    static std::string Wheel(int car, int axle);
    // Pictures.
    static std::string Icon(int car);  // for lists
    static std::string FromTheSide(int car);
    static std::string Card(int car);
    static std::string Body(int car);  // laid out as PaintLayout says, to paint on

    /// The car with a part to paint on that wears Body, whether it is painted yet or not.
    static std::shared_ptr<const engine::Mesh> ToPaint(int car);
    /// The car alone, as in lists; `body` replaces what is painted on it.
    static engine::Picture Portrait(int car, int size, std::shared_ptr<const engine::Picture> body = nullptr);

    /// Call it after changing the record: everybody sees the new paint.
    static void Repaint(int car);

    static constexpr int paintSize = 1024;  // pixels of Body, on each side

    // For those who build and draw what the names stand for. Null: as it came.
    static const core::CarPaint* PlayersPaint(int car);
    static std::shared_ptr<const engine::Picture> PaintedBody(int car);
    static std::shared_ptr<const engine::Picture> PaintedCard(int car);
    /// The car with its paint, if it has some, in a part of its own, whose name contains "Paint".
    static engine::Mesh Build(const cars::ToyCar& car, engine::Detail detail, bool withWheels = true);
};

}  // namespace collection
