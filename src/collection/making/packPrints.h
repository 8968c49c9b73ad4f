#pragma once
// What is printed on cards, boxes and cartons. The pictures are found by these names, and so are materials that wear
// them:
//
//     packs:card/303   a card without its car, for packs before the eyes
//     packs:wall/0      many cards with their cars and blisters, for packs on the wall
//     packs:boxes       the boxes of all series
//     packs:mega        packs:carton
//     packs:icon/303    the car alone on a transparent ground, for lists and screens
//     packs:side/303    the same from the side

#include "cars/ToyCars.h"
#include "engine/graphics/Painter.h"

namespace collection {

// Sizes are in millimetres; y runs downwards on prints.
constexpr engine::Vec2 cardSize{160, 228};  // the highest cut included; its shoulders are at 18
constexpr float cardShoulder = 18;
constexpr float carFloor = 34.5f;  // of the wheels above the card's foot
constexpr engine::Vec3 carBoxSize{180, 230, 140}, megaBoxSize{360, 300, 300}, cartonSize{500, 340, 380};

/// The common picture with the print of a pack.
std::string PackPicture(const cars::ToyCar& car);
/// The part of a common picture that holds one print, in shares of the whole, from the upper left.
engine::Rect PackPrint(const cars::ToyCar& car);
enum class BoxSide { Front, Side, Top };
engine::Rect CarBoxPrint(int series, BoxSide side);
engine::Rect MegaBoxPrint(BoxSide side);
engine::Rect CartonPrint(BoxSide side);

// The painted pictures themselves; others ask for them by name.
engine::Picture PaintSingleCard(const cars::ToyCar& car);
/// Begins what all single cards need, beside the game, so that the first ones don't hold up a frame.
void PrepareSingleCards();
engine::Picture PaintIcon(const cars::ToyCar& car);
engine::Picture PaintSide(const cars::ToyCar& car);
/// Draws the pack anew where it is already on a common picture.
void RepaintPack(const cars::ToyCar& car);
/// As in lists, with clear rows above and below where the picture is higher; `body` replaces what is painted on it.
engine::Picture DrawPortrait(const cars::ToyCar& car, engine::Int2 size,
                             std::shared_ptr<const engine::Picture> body = nullptr);
engine::Picture PaintCarBoxes();
engine::Picture PaintMegaBoxes();
engine::Picture PaintCartons();

}  // namespace collection
