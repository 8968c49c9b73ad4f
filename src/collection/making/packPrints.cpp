#include "collection/making/packPrints.h"

#include "cars/printParts.h"
#include "collection/CarLook.h"
#include "core/record/CarPaintsSaveDataHolder.h"
#include "engine/base/parallel.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/MeshPicture.h"
#include "engine/graphics/RepaintImages.h"
#include "engine/text/Letters.h"
#include "engine/text/Texts.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <mutex>

namespace collection {

using namespace cars;
using namespace engine;

namespace {

constexpr float cardFoot = 198;  // from here on down the card shows its rarity

/// Ground, glow and road: with the name, all that the cards of a series share.
void PaintSeriesGround(Painter& p, const Series& series) {
    const Vec2 stage(80, 150);
    PaintGround(p, series, {0, 0, cardSize.x, cardFoot}, stage);
    PaintGlow(p, stage, 58);
    p.RoundedRect({0, 186, cardSize.x, cardFoot - 186}, 0, series.dark);
    for (float x = 13; x < cardSize.x; x += 22) p.RoundedRect({x, 191.4f, 11, 1.3f}, 0.5f, printCream.WithAlpha(0.85f));
    p.Fill(Path().Add({63, 24, 34, 6.4f}, 3.2f).AddDisc({80, 24.5f}, 5), Color::Hex(0x443E42));
}

void PaintSeriesName(Painter& p, const Series& series) {
    PaintTitle(p, series.name, {80, 63}, 29, 126, Darker(series.dark, 0.15f));
}

/// Parted at the space nearest to the middle, for two lines.
std::pair<std::string, std::string> InHalves(const std::string& text) {
    const auto middle = std::ptrdiff_t(text.size() / 2);
    std::size_t cut = std::string::npos;
    for (std::size_t i = text.find(' '); i != std::string::npos; i = text.find(' ', i + 1))
        if (cut == std::string::npos || std::abs(std::ptrdiff_t(i) - middle) < std::abs(std::ptrdiff_t(cut) - middle))
            cut = i;
    if (cut == std::string::npos) return {text, ""};
    return {text.substr(0, cut), text.substr(cut + 1)};
}

/// The frame in the colour of its rarity, and the words about the car.
void PaintCarOnCard(Painter& p, const ToyCar& car) {
    const Rarity& rarity = ToyCars::Rarities()[car.rarity];
    const bool special = car.rarity == int(ToyCars::Rarities().size()) - 1;
    const float frame = 3 + 1.2f * float(car.rarity);
    const Path edge = Path()
                          .Add({0, 0, frame, cardSize.y})
                          .Add({cardSize.x - frame, 0, frame, cardSize.y})
                          .Add({0, cardFoot, cardSize.x, cardSize.y - cardFoot});
    p.Fill(edge, special ? Color::Hex(0xE8231A) : rarity.color);
    if (special) {
        const Ink stripe = Ink::Linear({0, 0}, {0, cardSize.y},
                                       {{0, printGold}, {0.8f, Color::Hex(0xFFA03C)}, {0.88f, Color::Hex(0xEE4A2A)}});
        constexpr float lean = 0.6f * cardSize.y;
        p.Push();
        p.Clip(edge);
        for (float x = -lean; x < cardSize.x; x += 15)
            p.Polygon({{x, cardSize.y}, {x + 7, cardSize.y}, {x + 7 + lean, 0}, {x + lean, 0}}, stripe);
        p.Pop();
    }

    p.RoundedRect({10, 70, 140, 32}, 5, printCream);
    const core::CarPaint* own = CarLook::PlayersPaint(car.id);
    p.TextWithin(own && own->HasName() ? own->carName : car.name, {80, 80.6f}, 130,
                 {.size = 12, .color = printInk, .align = TextAlign::Center});
    const auto [upper, lower] = InHalves(Texts::Get("Cars", std::to_string(car.id)));
    const TextStyle small{.size = 9, .color = Lerp(printInk, printCream, 0.2f), .align = TextAlign::Center};
    p.TextWithin(upper, {80, 90}, 134, small);
    p.TextWithin(lower, {80, 98.4f}, 134, small);

    constexpr float line = 221;
    p.Text(ToUpper(Texts::Get("InterfaceParts", rarity.id)), {11, line}, {.size = 12, .color = white});
    if (special) return p.Fill(Path().AddStar({145, line - 4.5f}, 9.5f, 5, 0.5f, 0.8f), printGold);
    for (int i = 0; i <= car.rarity; i++)
        p.Disc({148 - float(i) * 8.4f, line - 4.2f}, 2.9f, car.rarity >= 4 ? printGold : white);
    // The star says in which part of the collection to look for it.
    if (car.souvenir)
        p.Fill(Path().AddStar({144 - float(car.rarity + 1) * 8.4f, line - 4.2f}, 6, 5, 0.5f, 0.8f), white);
}

/// The outline of a blister is all that one sees of it from afar.
void PaintBlister(Painter& p, Rect r) {
    p.RoundedRect(r, 4, white.WithAlpha(0.07f));
    p.Stroke(Path().Add(r, 4), 0.7f, white.WithAlpha(0.30f));
    p.Line({r.x + 4, r.y + 2.2f}, {r.x + r.width - 5, r.y + 2.2f}, 1, white.WithAlpha(0.75f));
    p.Line({r.x + 2, r.y + 6}, {r.x + 2, r.y + r.height - 8}, 0.8f, white.WithAlpha(0.45f));
}

// Many packs share a picture, so that a wall of them costs few calls. The first cars of all series are on picture 0,
// the next ones on 1, and so on: a picture is painted once one of its packs is seen.
// They are as sharp as one sees them from where the finest version takes over.
constexpr int packColumns = 8, packWidth = 160, packHeight = 228, packsOfSeries = 7;

int PackRows() { return (int(ToyCars::AllSeries().size()) * packsOfSeries + packColumns - 1) / packColumns; }

struct PackPlace {
    int picture, place;
};

PackPlace PlaceOf(const ToyCar& car) {
    int rank = 0;  // within its series
    for (const ToyCar* other = ToyCars::All().data(); other != &car; other++) rank += other->series == car.series;
    return {rank / packsOfSeries, rank % packsOfSeries * int(ToyCars::AllSeries().size()) + car.series};
}

/// A car as its card shows it, seen from its right side and a little from above.
struct SideView {
    Picture picture;
    Rect place;  // on the card
};

SideView DrawFromTheSide(const ToyCar& car, float scale) {
    const Mesh mesh = CarLook::Build(car, Detail::Near);
    const Bounds bounds = mesh.GetBounds();
    const Vec3 size = bounds.Size() * 1000.0f;
    constexpr float air = 2, tilt = 0.10f;
    const float width = size.x + 2 * air, height = size.y + size.z * tilt + 2 * air;
    const MeshView view{{0, tilt, -1}, bounds.Center(), width / 1000};
    const Int2 pixels(int(std::ceil(width * scale)), int(std::ceil(height * scale)));
    const float middle = cardSize.y - carFloor - size.y / 2;
    return {DrawMesh(mesh, pixels, view, CarLook::PaintedBody(car.id)),
            {80 - width / 2, middle - height / 2, width, height}};
}

constexpr float packScale = packWidth / cardSize.x;

Picture PaintSeries(const Series& series) {
    Picture ground(packWidth, packHeight);
    Painter p(ground);
    p.Scale(packScale);
    PaintSeriesGround(p, series);
    PaintSeriesName(p, series);
    return ground;
}

/// A pack as one sees it from afar: a card, and the car before it.
void PaintCarInPack(Picture& card, const ToyCar& car) {
    Painter p(card);
    p.Scale(packScale);
    const auto [view, seen] = DrawFromTheSide(car, packScale);
    const float floor = cardSize.y - carFloor;
    p.Fill(Path().AddOval({80, floor + 0.5f}, {seen.width * 0.5f, 3}), Color::Hex(0x000000, 0.25f));
    p.Draw(view, seen);
    PaintBlister(p, {seen.x - 3, seen.y - 4, seen.width + 6, floor + 2.7f - seen.y + 4});
    // Light falls across the print.
    p.Polygon({{0, 0}, {62, 0}, {0, 88}}, Ink::Linear({31, 44}, {18, 33}, white.WithAlpha(0), white.WithAlpha(0.22f)));
}

/// Lays a pack into the picture that it shares with others; the place of its upper left corner.
Int2 LayPack(const Picture& pack, int place, Picture& all) {
    const Int2 corner(place % packColumns * packWidth, place / packColumns * packHeight);
    for (int row = 0; row < packHeight; row++)
        std::copy_n(pack.At(0, row), packWidth * 4, all.At(corner.x, corner.y + row));
    return corner;
}

/// `ground` is what the cards of its series have in common.
Picture PaintPack(const ToyCar& car, const Picture& ground) {
    Picture pack = ground;
    if (const auto painted = CarLook::PaintedCard(car.id)) {
        pack = painted->Resized(packWidth, packHeight);
    } else {
        Painter p(pack);
        p.Scale(packScale);
        PaintCarOnCard(p, car);
    }
    PaintCarInPack(pack, car);
    return pack;
}

Picture PaintPacks(int number) {
    std::vector<Picture> grounds(ToyCars::AllSeries().size());
    InParallel(grounds.size(),
               [&](std::size_t series) { grounds[series] = PaintSeries(ToyCars::AllSeries()[series]); });
    Picture all(packColumns * packWidth, PackRows() * packHeight);
    InParallel(ToyCars::All().size(), [&](std::size_t n) {
        const ToyCar& car = ToyCars::All()[n];
        const auto [picture, place] = PlaceOf(car);
        if (picture == number) LayPack(PaintPack(car, grounds[car.series]), place, all);
    });
    return all;
}

constexpr float cardScale = 3;  // pixels for each mm of a single card

/// What the single cards of a series are painted on takes most of their time. It is painted while the game goes on,
/// and thus without letters: the fonts belong to the main thread.
struct CardGround {
    Picture picture{int(cardSize.x * cardScale), int(cardSize.y* cardScale)};
    PoolWork painting;
    std::once_flag named;

    explicit CardGround(const Series& series)
        : painting(When::Idle, 1, [this, &series](std::size_t) {
              Painter p(picture);
              p.Scale(cardScale);
              PaintSeriesGround(p, series);
          }) {}
};

std::deque<CardGround>& CardGrounds() {
    static std::deque<CardGround> grounds(ToyCars::AllSeries().begin(), ToyCars::AllSeries().end());
    return grounds;
}

}  // namespace

void PrepareSingleCards() { CardGrounds(); }

Picture PaintSingleCard(const ToyCar& car) {
    if (const auto painted = CarLook::PaintedCard(car.id)) return *painted;
    CardGround& ground = CardGrounds()[std::size_t(car.series)];
    std::call_once(ground.named, [&] {
        ground.painting.Finish();
        Painter p(ground.picture);
        p.Scale(cardScale);
        PaintSeriesName(p, ToyCars::AllSeries()[car.series]);
    });
    Picture picture = ground.picture;
    Painter p(picture);
    p.Scale(cardScale);
    PaintCarOnCard(p, car);
    return picture;
}

constexpr Int2 iconSize(256, 160);

Picture DrawPortrait(const ToyCar& car, Int2 size, std::shared_ptr<const Picture> body) {
    const Mesh mesh = body ? *CarLook::ToPaint(car.id) : CarLook::Build(car, Detail::Near);
    const Int2 seen(size.x, size.x * iconSize.y / iconSize.x);
    return DrawMesh(mesh, size, MeshView::Of(mesh, seen, {0.6f, 0.45f, -1}),
                    body ? body : CarLook::PaintedBody(car.id));
}

Picture PaintIcon(const ToyCar& car) {
    const core::CarPaint* paint = CarLook::PlayersPaint(car.id);
    const bool hasIcon = paint && !paint->carPaintSaveData.IsFresh();  // else its text may still have to be made
    const auto saved = hasIcon ? core::FromSavedPicture(paint->iconBase64, "The icon of " + car.name) : nullptr;
    if (!saved) return DrawPortrait(car, iconSize);
    Picture part(saved->width, saved->width * iconSize.y / iconSize.x);
    const int above = std::max(0, (saved->height - part.height) / 2);
    for (int row = 0; row < std::min(part.height, saved->height); row++)
        std::copy_n(saved->At(0, above + row), 4 * part.width, part.At(0, row));
    return part.Resized(iconSize.x, iconSize.y);
}

/// Three times as wide as it is shown on a small screen: more would take longer than a frame has.
Picture PaintSide(const ToyCar& car) { return DrawFromTheSide(car, 3).picture; }

void RepaintPack(const ToyCar& car) {
    const std::shared_ptr<Image> all = Image::Known(PackPicture(car));
    if (!all) return;
    const Int2 corner =
        LayPack(PaintPack(car, PaintSeries(ToyCars::AllSeries()[car.series])), PlaceOf(car).place, all->picture);
    all->Changed(corner.x, corner.y, packWidth, packHeight);
}

std::string PackPicture(const ToyCar& car) { return "packs:wall/" + std::to_string(PlaceOf(car).picture); }

Rect PackPrint(const ToyCar& car) {
    const int place = PlaceOf(car).place;
    const float rows = float(PackRows());
    // Half a pixel of air keeps the neighbours out.
    constexpr Vec2 air(0.5f / (packColumns * packWidth), 0.5f / packHeight);
    return {float(place % packColumns) / packColumns + air.x, (float(place / packColumns) + air.y) / rows,
            1.0f / packColumns - 2 * air.x, (1 - 2 * air.y) / rows};
}

namespace {

[[maybe_unused]] const bool printsAdded = [] {
    Image::AddSource("packs:",
                     [](std::string_view name) {
                         const std::size_t slash = name.find('/') + 1;
                         if (const ToyCar* car = slash ? ToyCars::Find(name.substr(slash)) : nullptr) {
                             if (name.starts_with("card/")) return PaintSingleCard(*car);
                             if (name.starts_with("icon/")) return PaintIcon(*car);
                             if (name.starts_with("side/")) return PaintSide(*car);
                         }
                         if (name.starts_with("wall/")) return PaintPacks(name.back() - '0');
                         if (name == "boxes") return PaintCarBoxes();
                         if (name == "mega") return PaintMegaBoxes();
                         if (name == "carton") return PaintCartons();
                         throw std::runtime_error("there is no print '" + std::string(name) + "'");
                     },
                     {.onAnyThread = true});
    Texts::languageChanged.Add([] {
        for (const char* prefix : {"packs:card", "packs:wall", "packs:boxes"}) RepaintImages(prefix);
        // Pictures of these boxes may have been drawn again before their prints were.
        for (const char* prefix : {"shape:carbox", "shape:goods/large_pack"}) RepaintImages(prefix);
    });
    return true;
}();

}  // namespace

}  // namespace collection
