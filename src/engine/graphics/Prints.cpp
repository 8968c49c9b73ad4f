#include "engine/graphics/Prints.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/parallel.h"
#include "engine/data/DataCheck.h"
#include "engine/data/json.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RepaintImages.h"
#include "engine/graphics/Words.h"
#include "engine/text/Texts.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <optional>

namespace engine {
namespace {

constexpr int sheetWidth = 2048, sheetHeight = 2048;
constexpr int gap = 8;  // pixels round each print that repeat its edge, so that three smaller versions stay clean
constexpr int largest = sheetWidth - 2 * gap;
constexpr float mostPrintCopies = 2000;
constexpr std::string_view sheetPrefix = "printsheet:";  // of images, with the sheet's number behind it

/// Prints of shapes, side by side in rows.
struct Sheet {
    std::map<std::string, Int2, std::less<>> places;  // of the upper left corner, the gap included
    struct Row {
        int y, height, used;
    };
    std::vector<Row> rows;
    bool isPainted = false;  // someone holds the picture

    /// In the lowest row that is high enough, or else in a new one.
    std::optional<Int2> FindRoom(Int2 size) {
        Row* best = nullptr;
        for (Row& row : rows)
            if (row.height >= size.y && row.used + size.x <= sheetWidth && (!best || row.height < best->height))
                best = &row;
        const int end = rows.empty() ? 0 : rows.back().y + rows.back().height;
        if (end + size.y <= sheetHeight && (!best || best->height > size.y * 3 / 2))
            best = &rows.emplace_back(end, size.y, 0);
        if (!best) return {};
        best->used += size.x;
        return Int2(best->used - size.x, best->y);
    }
};
/// A new one begins when a print finds no room on the others.
std::vector<Sheet>& Sheets() {
    static auto& sheets = *new std::vector<Sheet>;
    return sheets;
}

/// Paints what a print file says. Everything is in metres from the upper left corner.
class PrintReader {
public:
    PrintReader(DataReader& reader, const Json& file) : reader(reader), file(file) {
        Words words(reader, values, file);
        if (const std::vector<float> n = words.Numbers("size", 2); !n.empty()) size = {n[0], n[1]};
        scale = words.Number("pixels", 400);
        words.ReadColor("ground", ground);
        words.Find("paint");
        words.ComplainAboutTheRest();
        const float most = std::max(size.x, size.y) * scale;
        if (most <= largest) return;
        reader.Problem(Text("is ", std::lround(most), " pixels long, but only ", largest, " fit; it gets blurred"));
        scale *= largest / most;
    }

    Int2 Pixels() const { return glm::max(Int2(glm::round(size * scale)), Int2(1)); }

    Picture Paint() {
        Picture picture(Pixels().x, Pixels().y, ground);
        Painter painter(picture);
        painter.Scale(scale);
        if (const auto list = file.find("paint"); list != file.end()) PaintAll(*list, painter);
        return picture;
    }

private:
    void PaintAll(const Json& list, Painter& painter) {
        if (!list.is_array()) return reader.Problem("\"paint\" is a list");
        for (std::size_t i = 0; i < list.size(); ++i) {
            const DataReader::Inside inside(reader, Text("paint/", i));
            Words words(reader, values, list[i]);
            std::vector<float> counts{1, 1};
            if (const Json* repeat = words.Find("repeat"))
                counts = words.Numbers("repeat", *repeat), counts.resize(2, 1);
            if (counts[0] * counts[1] > mostPrintCopies) return reader.Problem("these are too many copies");
            Vec2 step{0};
            if (words.Has("step"))
                if (const std::vector<float> n = words.Numbers("step", 2); !n.empty()) step = {n[0], n[1]};
            const Values outside = values;
            for (int y = 0; y < static_cast<int>(counts[1]); ++y)
                for (int x = 0; x < static_cast<int>(counts[0]); ++x) {
                    values["i"] = double(x);
                    values["j"] = double(y);
                    painter.Push();
                    painter.Move(step * Vec2(x, counts[1] > 1 ? y : x));
                    PaintOne(list[i], painter);
                    painter.Pop();
                }
            values = outside;
        }
    }

    void PaintOne(const Json& entry, Painter& painter) {
        Words words(reader, values, entry);
        words.Find("repeat"), words.Find("step");
        if (words.Has("at"))
            if (const std::vector<float> n = words.Numbers("at", 2); !n.empty()) painter.Move({n[0], n[1]});
        painter.Turn(words.Number("turn", 0));
        Color color;
        words.ReadColor("color", color);
        color.a *= words.Number("opacity", 1);

        if (words.Has("text")) {
            TextStyle style{.size = words.Number("height", 0.05f) / 0.7f, .color = color};
            const std::string align = words.Word("align");
            style.align = align == "left" ? TextAlign::Left : align == "right" ? TextAlign::Right : TextAlign::Center;
            style.slant = words.Number("slant", 0);
            style.spacing = words.Number("spacing", 0);
            style.outline = words.Number("outline", 0);
            words.ReadColor("outlineColor", style.outlineColor);
            const float width = words.Number("fit", size.x);
            const std::string text = words.Word("text");
            painter.TextWithin(text.starts_with('@') ? Texts::Get(text.substr(1)) : text, {0, 0}, width, style);
        } else if (words.Has("paint")) {
            PaintAll(*words.Find("paint"), painter);
        } else {
            Path path;
            const float round = words.Number("round", 0);
            const float line = words.Number("line", 0);  // above 0: only the outline, this thick
            const auto numbers = [&](const char* key, std::size_t count) {
                std::vector<float> n = words.Numbers(key, count);
                n.resize(count, 0);
                return n;
            };
            Rect bounds{0, 0, size.x, size.y};
            if (words.Has("rect")) {
                const auto n = numbers("rect", 4);
                path.Add(bounds = {n[0], n[1], n[2], n[3]}, round);
            } else if (words.Has("disc")) {
                const auto n = numbers("disc", 3);
                path.AddDisc({n[0], n[1]}, n[2]);
                bounds = {n[0] - n[2], n[1] - n[2], 2 * n[2], 2 * n[2]};
            } else if (words.Has("oval")) {
                const auto n = numbers("oval", 4);
                path.AddOval({n[0], n[1]}, {n[2], n[3]});
                bounds = {n[0] - n[2], n[1] - n[3], 2 * n[2], 2 * n[3]};
            } else if (words.Has("star")) {
                const auto n = numbers("star", 3);
                path.AddStar({n[0], n[1]}, n[2], static_cast<int>(words.Number("tips", 5)), words.Number("inner", 0.5f),
                             round);
            } else if (words.Has("polygon")) {
                path.AddPolygon(words.Points<Vec2>("polygon"), round);
            } else if (words.Has("stroke")) {
                const std::vector<Vec2> points = words.Points<Vec2>("stroke");
                for (std::size_t i = 0; i < points.size(); ++i) i == 0 ? path.Move(points[i]) : path.Line(points[i]);
            } else if (words.Has("arc")) {
                const auto n = numbers("arc", 5);
                path.AddArc({n[0], n[1]}, n[2], n[3], n[4]);
            } else {
                return reader.Problem("expected rect, disc, oval, star, polygon, stroke, arc, text or paint");
            }
            Ink ink = color;
            if (words.Has("below")) {  // blends downwards into a second colour
                Color below;
                words.ReadColor("below", below);
                ink = Ink::Linear({0, bounds.y}, {0, bounds.y + bounds.height}, color, below);
            }
            if (line > 0) painter.Stroke(path, line, ink);
            else painter.Fill(path, ink);
        }
        words.ComplainAboutTheRest();
    }

    DataReader& reader;
    const Json& file;
    Values values;
    Vec2 size{0.1f, 0.1f};  // metres
    float scale = 400;      // pixels per metre
    Color ground;
};

/// The words of a print: of a file, or the name itself when it is written out in { }.
Json FindPrint(std::string_view name) {
    if (name.starts_with('{')) return Json::parse(name);
    const std::string file = "prints/" + std::string(name) + ".json";
    try {
        return ReadJson(DataFolder() / file);
    } catch (const FileError& e) {
        DataReader(file).Problem(e.what());
        return Json{{"size", {0.1, 0.1}}, {"ground", "#888888"}};
    }
}

std::string ShownName(std::string_view name) {
    return name.starts_with('{') ? "a print inside a shape" : "prints/" + std::string(name) + ".json";
}

/// Lays a print onto the sheet, with its edges drawn out into the gap.
void PaintInto(Picture& sheet, Int2 place, const Picture& print) {
    for (int y = 0; y < print.height + 2 * gap; ++y)
        for (int x = 0; x < print.width + 2 * gap; ++x)
            std::memcpy(sheet.At(place.x + x, place.y + y),
                        print.At(std::clamp(x - gap, 0, print.width - 1), std::clamp(y - gap, 0, print.height - 1)), 4);
}

Picture PaintSheet(std::string_view number) {
    Sheet& sheet = Sheets().at(std::stoul(std::string(number)));
    Picture picture(sheetWidth, sheetHeight, Color{});
    const std::vector<std::pair<std::string, Int2>> prints(sheet.places.begin(), sheet.places.end());
    InParallel(prints.size(),
               [&](std::size_t i) { PaintInto(picture, prints[i].second, Prints::Paint(prints[i].first)); });
    sheet.isPainted = true;
    return picture;
}

const bool printsAdded = [] {
    Image::AddSource("prints:", Prints::Paint, {.onAnyThread = true});
    Image::AddSource(std::string(sheetPrefix), PaintSheet, {.repeats = false, .onAnyThread = true});
    Texts::languageChanged.Add([] {
        // Pictures of shapes show what is printed on them.
        for (const std::string_view prefix : {std::string_view("prints:"), sheetPrefix, std::string_view("shape:")})
            RepaintImages(prefix);
    });
    return true;
}();

const bool printsChecked = DataCheck::Register("prints", [] {
    for (const std::string& name : JsonFilesIn(DataFolder() / "prints")) Prints::Paint(name);
});

}  // namespace

Picture Prints::Paint(std::string_view name) {
    const Json file = FindPrint(name);
    DataReader reader(ShownName(name));
    return PrintReader(reader, file).Paint();
}

Prints::Placed Prints::Place(std::string_view name) {
    std::vector<Sheet>& sheets = Sheets();
    const Json file = FindPrint(name);
    DataReader reader(ShownName(name));
    const Int2 size = PrintReader(reader, file).Pixels();
    const auto placed = [&](std::size_t sheet, Int2 corner) {
        const Vec2 whole(sheetWidth, sheetHeight), from = Vec2(corner + gap) / whole, share = Vec2(size) / whole;
        return Placed{Text(sheetPrefix, sheet), {from.x, from.y, share.x, share.y}};
    };
    for (std::size_t i = 0; i < sheets.size(); ++i)
        if (const auto known = sheets[i].places.find(name); known != sheets[i].places.end())
            return placed(i, known->second);

    for (std::size_t i = 0;; ++i) {
        if (i == sheets.size()) sheets.emplace_back();
        const std::optional<Int2> free = sheets[i].FindRoom(size + 2 * gap);
        if (!free) continue;
        sheets[i].places.emplace(name, *free);
        const Placed result = placed(i, *free);
        if (sheets[i].isPainted) {
            const auto image = Image::Get(result.slot);
            PaintInto(image->picture, *free, Paint(name));
            image->Changed(free->x, free->y, size.x + 2 * gap, size.y + 2 * gap);
        }
        return result;
    }
}

Prints::Placed Prints::PlaceText(std::string_view text, Vec2 size, float width, float height, Color ink, Color ground) {
    const float pixels = std::min(400.0f, 900 / std::max(size.x, size.y));  // large ones are seen from farther away
    const Json line{{"text", text},
                    {"at", {size.x / 2, (size.y + height) / 2}},
                    {"height", height},
                    {"fit", width * 0.94f},
                    {"color", ink.ToHex()}};
    const Json print{
        {"size", {size.x, size.y}}, {"pixels", pixels}, {"ground", ground.ToHex()}, {"paint", Json::array({line})}};
    return Place(print.dump());
}

void Prints::Clear() {
    for (Sheet& sheet : Sheets()) sheet.places.clear(), sheet.rows.clear();
}

}  // namespace engine
