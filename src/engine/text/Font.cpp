/*
 * Turns UTF-8 text into glyphs placed from left to right, and glyphs into flat outlines or grey
 * pictures. Shape converts the text to UTF-16 and picks a font file for each character. ICU orders
 * the runs where right-to-left text is involved, and HarfBuzz chooses and places the glyphs of
 * each run. The font and glyph numbers left in the line are the keys by which Outline and Draw
 * find a letter, which FreeType reads on first use and the Library then keeps. The player's font
 * has a slot of its own that can be swapped at run time; lines shaped with the former one must
 * then be shaped again.
 */
#include "engine/text/Font.h"

#include "engine/text/OwnFont.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/data/json.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>
#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>
#include <unordered_map>

namespace engine {
namespace {

// One em is 1024 * 64 = 65536 units of a kept outline, the divisor that Flatten uses to get to a
// size of 1.
constexpr int outlineSize = 1024;        // pixels of the em square in which outlines are kept, in 1/64 pixels
constexpr float curveTolerance = 1e-3f;  // of the em square
constexpr float boldness = 0.03f;        // what <b> adds: the letters are bold already

// Both face and shaper read `bytes` in place, so these must outlive them and must not change.
// Moving the struct is fine, as a moved vector keeps its buffer. There is no destructor: SetOwn
// frees what it replaces.
struct FontFile {
    std::vector<std::uint8_t> bytes;
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    float scale = 1, strong = 0;
    float unitsPerEm = 1000;
    // In font units, like the advances HarfBuzz gives, so it has to be multiplied by em /
    // unitsPerEm before use.
    int widestDigit = 0;
};

// `contours` doubles as the mark that loading was tried: null means not yet, empty means there is
// nothing to draw.
struct Letter {
    FT_Outline outline{};  // thickened, in 1/64 pixels at outlineSize
    std::unique_ptr<Fonts::Contours> contours;
};

// The order counts: the first four match scriptNames, and Own comes after them so that loops up to
// Own skip the player's font.
enum Script { Latin, Arabic, Hebrew, CyrillicGreek, Own, scriptCount };  // Own: the player's font, for all that it has
constexpr const char* scriptNames[] = {"latin", "arabic", "hebrew", "cyrillicGreek"};

struct Library {
    FT_Library freetype = nullptr;
    FontFile files[scriptCount];
    // Key: font number in the upper 32 bits, glyph number in the lower. References to a letter
    // survive later insertions, but not its removal by SetOwn.
    std::unordered_map<std::uint64_t, Letter> letters;

    Library() {
        FT_Init_FreeType(&freetype);
        Json settings;
        try {
            settings = ReadJson(DataFolder() / "theme.json").at("font");
        } catch (const std::exception& e) {
            DataReader("theme.json").Problem(Text("no text can be shown: ", e.what()));
            return;
        }
        // Each script has its own try, so that a bad file costs only its own letters. The slot
        // then keeps a null shaper, which ScriptOf and shapeRun test for.
        for (int i = 0; i < Own; ++i) try {
                const Json& entry = settings.at(scriptNames[i]);
                const auto path = DataFolder() / "fonts" / entry.at("file").get<std::string>();
                Load(files[i], ReadBytes(path), path.string());
                files[i].scale = entry.value("scale", 1.0f);
                files[i].strong = entry.value("strong", settings.value("strong", 0.0f));
            } catch (const std::exception& e) {
                DataReader("theme.json").Problem(Text("no ", scriptNames[i], " letters can be shown: ", e.what()));
            }
    }

    void Load(FontFile& file, std::vector<std::uint8_t> bytes, const std::string& name) {
        // Stored first, because FreeType and HarfBuzz are both given pointers into this buffer and
        // take no copy.
        file.bytes = std::move(bytes);
        if (FT_New_Memory_Face(freetype, file.bytes.data(), static_cast<FT_Long>(file.bytes.size()), 0, &file.face)) {
            file.face = nullptr;
            throw FileError(name + " is no font");
        }
        FT_Set_Pixel_Sizes(file.face, outlineSize, outlineSize);
        hb_blob_t* blob =
            hb_blob_create(reinterpret_cast<const char*>(file.bytes.data()), static_cast<unsigned>(file.bytes.size()),
                           HB_MEMORY_MODE_READONLY, nullptr, nullptr);
        hb_face_t* face = hb_face_create(blob, 0);
        file.shaper = hb_font_create(face);
        file.unitsPerEm = static_cast<float>(hb_face_get_upem(face));
        // The font holds a reference to the face and the face one to the blob, so letting go here
        // frees nothing yet. Destroying the shaper later releases all three.
        hb_face_destroy(face);
        hb_blob_destroy(blob);
        // Finds the room that evenDigits gives to every digit. Digits that the font lacks are
        // passed over; with none at all it stays 0.
        for (hb_codepoint_t digit = '0'; digit <= '9'; ++digit) {
            hb_codepoint_t glyph = 0;
            if (hb_font_get_nominal_glyph(file.shaper, digit, &glyph))
                file.widestDigit = std::max(file.widestDigit, hb_font_get_glyph_h_advance(file.shaper, glyph));
        }
    }

    void SetOwn(FontFile file) {
        // After the swap `file` holds the former font, which is freed below. Its bytes go last,
        // when the parameter ends, after the shaper and face that read them.
        std::swap(files[Own], file);
        for (auto letter = letters.begin(); letter != letters.end();) {
            // The remainder catches both plain and bold: font 4 and font 9 both give 4 with five
            // files. Their glyph numbers mean nothing in the new file, so neither may stay.
            const bool isOwn = static_cast<int>(letter->first >> 32) % scriptCount == Own;
            if (isOwn) FT_Outline_Done(freetype, &letter->second.outline);
            letter = isOwn ? letters.erase(letter) : std::next(letter);
        }
        if (file.shaper) hb_font_destroy(file.shaper);
        if (file.face) FT_Done_Face(file.face);
    }

    /// Font numbers count the files, first as they are and then in bold.
    Letter& Get(int font, std::uint32_t glyph) {
        Letter& letter = letters[static_cast<std::uint64_t>(font) << 32 | glyph];
        // Numbers outside the range, such as the -1 of a span with its own width, get an empty
        // entry without contours.
        if (letter.contours || font < 0 || font >= 2 * scriptCount) return letter;
        // Set before anything can fail, so that a glyph that can't be loaded is tried once and
        // from then on counts as empty.
        letter.contours = std::make_unique<Fonts::Contours>();
        const FontFile& file = files[font % scriptCount];
        // Without hinting, since the outline is scaled to many sizes later and must not be fitted
        // to the pixel grid of this one.
        if (!file.face || FT_Load_Glyph(file.face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return letter;
        const FT_Outline& source = file.face->glyph->outline;
        if (FT_Outline_New(freetype, static_cast<FT_UInt>(source.n_points), source.n_contours, &letter.outline))
            return letter;
        // The face has a single glyph slot that the next FT_Load_Glyph overwrites, so the outline
        // has to be copied out.
        FT_Outline_Copy(&source, &letter.outline);
        const float strength = file.strong + (font >= scriptCount ? boldness : 0);
        // With `strong` 0, bold gives 0.03 * 1024 * 64 = 1966 units. Advances come from HarfBuzz
        // and don't grow with it, so bold text is as wide as plain text.
        const auto thicker = static_cast<FT_Pos>(std::lround(strength * outlineSize * 64));
        if (thicker) {
            FT_Outline_Embolden(&letter.outline, thicker);
            // FreeType thickens towards the right and the top. Going back by half, 983 of 1966
            // units, spreads the growth evenly around the original strokes.
            FT_Outline_Translate(&letter.outline, -thicker / 2, -thicker / 2);
        }
        Flatten(letter.outline, *letter.contours);
        return letter;
    }

    static void Flatten(FT_Outline& outline, Fonts::Contours& contours) {
        // FreeType takes plain function pointers, so the lambdas below can capture nothing and get
        // this through their void pointer. Each contour begins with move_to, which is why the
        // others may rely on contours.back().
        struct Pen {
            Fonts::Contours& contours;
            static Vec2 From(const FT_Vector* v) {
                return Vec2(static_cast<float>(v->x), static_cast<float>(v->y)) / (outlineSize * 64.0f);
            }
            // Adds points up to d; the start is already there as the last point of the contour.
            void Curve(Vec2 b, Vec2 c, Vec2 d) {
                const Vec2 a = contours.back().back();
                // The greatest second difference of the control points, times 3/4, bounds how far
                // a cubic strays from its chord, and the error falls with the square of the steps.
                // A difference of 0.1 gives 0.075 / 0.001 = 75, whose root 8.66 makes 9 steps. A
                // straight curve gives 0 and still needs one step to reach its end.
                const float bend = std::max(glm::length(a - 2.0f * b + c), glm::length(b - 2.0f * c + d)) * 0.75f;
                const int steps = std::max(1, static_cast<int>(std::ceil(std::sqrt(bend / curveTolerance))));
                for (int i = 1; i <= steps; ++i) {
                    const float t = static_cast<float>(i) / static_cast<float>(steps), s = 1 - t;
                    contours.back().push_back(s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
                }
            }
        } pen{contours};
        FT_Outline_Funcs functions{};
        functions.move_to = [](const FT_Vector* to, void* p) {
            static_cast<Pen*>(p)->contours.push_back({Pen::From(to)});
            return 0;
        };
        functions.line_to = [](const FT_Vector* to, void* p) {
            static_cast<Pen*>(p)->contours.back().push_back(Pen::From(to));
            return 0;
        };
        functions.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* p) {
            Pen& pen = *static_cast<Pen*>(p);
            const Vec2 a = pen.contours.back().back(), b = Pen::From(control), c = Pen::From(to);
            // The same quadratic curve written as a cubic: both inner points lie two thirds of the
            // way from an end to the control point.
            pen.Curve(a + (b - a) * (2.0f / 3), c + (b - c) * (2.0f / 3), c);
            return 0;
        };
        functions.cubic_to = [](const FT_Vector* b, const FT_Vector* c, const FT_Vector* to, void* p) {
            static_cast<Pen*>(p)->Curve(Pen::From(b), Pen::From(c), Pen::From(to));
            return 0;
        };
        FT_Outline_Decompose(&outline, &functions, &pen);
        // FreeType closes a contour by returning to its start. That repeated point is dropped, as
        // the contours count as closed anyway.
        for (auto& contour : contours)
            if (contour.size() > 1 && glm::length(contour.front() - contour.back()) < 1e-5f) contour.pop_back();
    }
};

Library& Get() {
    static Library& library = *new Library;  // never destroyed: someone may still draw while the program ends
    return library;
}

/// The text in the form that ICU reads, with the way back to its bytes.
struct Utf16 {
    // `bytes` has one entry more than `text` has units. "éa" is 3 bytes and 2 units, so bytes is
    // {0, 2, 3}.
    std::u16string text;
    std::vector<int> bytes;  // where each unit comes from, and one more for the end

    Utf16() = default;
    explicit Utf16(std::string_view utf8) {
        const auto length = static_cast<std::int32_t>(utf8.size());
        text.reserve(utf8.size());
        for (std::int32_t i = 0; i < length;) {
            const int from = i;
            UChar32 c;
            U8_NEXT(utf8.data(), i, length, c);
            // The replacement sign stands in for the bad bytes, so broken input still gives a line
            // and the byte positions stay right.
            if (c < 0) c = 0xFFFD;  // bytes that are no UTF-8
            if (c == '\n' || c == '\r' || c == '\t') c = ' ';
            if (c > 0xFFFF) {
                text += {static_cast<char16_t>(U16_LEAD(c)), static_cast<char16_t>(U16_TRAIL(c))};
                // A pair of surrogates takes two units, so its first byte is entered twice: once
                // here and once below.
                bytes.push_back(from);
            } else text += static_cast<char16_t>(c);
            bytes.push_back(from);
        }
        bytes.push_back(length);
    }
    int Size() const { return static_cast<int>(text.size()); }
};

bool IsDigit(char16_t c) { return c >= '0' && c <= '9'; }
bool IsLatin(char16_t c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }
bool IsSign(char16_t c) {
    return c == '+' || c == '-' || c == 0x2212 || c == '$' || c == 0x20AC || c == 0xA3 || c == 0x20BA || c == '#';
}

// Unicode's left-to-right isolate and the sign that ends it. The bidi algorithm orders what is
// between them on its own and treats the whole as one neutral sign outside. They exist only while
// shaping; shapeRun leaves them out of the line.
constexpr char16_t islandBegin = 0x2066, islandEnd = 0x2069;

/// Amounts, ranges and sizes read from left to right in every language, and apart from what stands beside them:
/// "$12.50", "6 / 50", "1280 x 720".
void MarkNumbers(Utf16& utf16) {
    const std::u16string text = std::move(utf16.text);
    const std::vector<int> bytes = std::move(utf16.bytes);
    // Gives zero behind the end, which matches no digit, sign or link, so the scans below stop
    // there without checks of their own.
    const auto at = [&](std::size_t i) { return i < text.size() ? text[i] : u'\0'; };
    const auto skipNumber = [&](std::size_t i) {  // behind one number, or i itself when there is none
        std::size_t p = i;
        while (IsSign(at(p))) ++p;
        // Signs alone are no number: in "- a" nothing is skipped.
        if (!IsDigit(at(p))) return i;
        while (IsDigit(at(p)) || ((at(p) == '.' || at(p) == ',' || at(p) == ':') && IsDigit(at(p + 1)))) ++p;
        return at(p) == '%' ? p + 1 : p;
    };
    utf16 = {};
    const auto add = [&](char16_t c, std::size_t from) {
        utf16.text += c;
        utf16.bytes.push_back(bytes[from]);
    };
    for (std::size_t i = 0; i < text.size(); ++i) {
        std::size_t digits = i;
        while (IsLatin(at(digits))) ++digits;  // "F1" is one word
        std::size_t end = skipNumber(digits);
        if (end == digits) {
            add(text[i], i);
            continue;
        }
        // In "6 / 50" the first number ends at 1, the space makes the link 2, and the next number
        // runs from 4 to 6, which becomes the new end. Uneven spacing, as in "6 /50", or a link
        // without a number behind it ends the island before the link.
        while (true) {  // "6 / 50": one space on each side, or none
            const bool spaced = at(end) == ' ';
            const std::size_t link = end + spaced;
            if (std::u16string_view(u"/x\u00D7-\u2013").find(at(link)) == std::u16string_view::npos) break;
            if (spaced != (at(link + 1) == ' ')) break;
            const std::size_t next = link + 1 + spaced, nextEnd = skipNumber(next);
            if (nextEnd == next) break;
            end = nextEnd;
        }
        while (IsLatin(at(end))) ++end;  // "20x"
        // The marks take the byte of the character beside them, which keeps `bytes` in rising
        // order and puts each mark in the same span as its neighbour.
        add(islandBegin, i);
        for (std::size_t k = i; k < end; ++k) add(text[k], k);
        add(islandEnd, end - 1);
        // Steps onto the last character of the island; the loop's own ++i then goes past it.
        i = end - 1;
    }
    utf16.bytes.push_back(bytes.back());
}

// `before` is the script of the preceding character, and callers go through the text in order.
// When no file has the sign, Latin is the answer.
Script ScriptOf(UChar32 c, Script before) {
    if ((c >= '0' && c <= '9') || c == '$' || c == '%') return Latin;
    UErrorCode error = U_ZERO_ERROR;
    switch (uscript_getScript(c, &error)) {
        case USCRIPT_LATIN:
            return Latin;
        case USCRIPT_ARABIC:
            return Arabic;
        case USCRIPT_HEBREW:
            return Hebrew;
        case USCRIPT_CYRILLIC:
        case USCRIPT_GREEK:
            return CyrillicGreek;
        default:
            break;
    }
    // Signs that several scripts share stand in the letters around them, if those have them.
    const auto has = [&](Script s) {
        hb_codepoint_t glyph;
        return Get().files[s].shaper &&
               hb_font_get_nominal_glyph(Get().files[s].shaper, static_cast<hb_codepoint_t>(c), &glyph);
    };
    // `before` comes first, so that a full stop behind a Hebrew word comes from the Hebrew file if
    // that has one.
    for (const Script s : {before, Latin, CyrillicGreek, Arabic, Hebrew})
        if (has(s)) return s;
    return Latin;
}

// Matters only while shaping: afterwards the glyph's font number says which file it came from. It
// is per thread, so a Use on one thread leaves lines shaped on others alone.
thread_local bool ownFontInUse = false;

bool OwnFontHas(UChar32 c) {
    hb_codepoint_t glyph;
    hb_font_t* own = Get().files[Own].shaper;
    return own && hb_font_get_nominal_glyph(own, static_cast<hb_codepoint_t>(c), &glyph);
}

void ReadFonts() { Get(); }
// Both names lead to the same Library, whose constructor reports the problems. Once it exists,
// ReadFonts reads nothing again.
const bool fontsChecked = DataCheck::Register("fonts", ReadFonts) && DataCheck::Register("theme.json", ReadFonts);

}  // namespace

TextLine Fonts::Shape(std::string_view text, float size, TextDirection direction) {
    const TextSpan whole{static_cast<int>(text.size()), size};
    return Shape(text, {&whole, 1}, direction);
}

TextLine Fonts::Shape(std::string_view text, std::span<const TextSpan> spans, TextDirection direction) {
    TextLine line;
    Utf16 utf16(text);
    // The first letter with a strong direction decides. Text without one, such as "12", counts as
    // left to right. This stands before the return for empty text, so even an empty line has its
    // direction.
    if (direction == TextDirection::FromText)
        direction = ubidi_getBaseDirection(utf16.text.data(), utf16.Size()) == UBIDI_RTL ? TextDirection::RightToLeft
                                                                                         : TextDirection::LeftToRight;
    line.rightToLeft = direction == TextDirection::RightToLeft;
    if (text.empty() || spans.empty()) return line;
    // Plain left-to-right text skips both the number marks and the bidi pass. The comparison with
    // 0x590 spares most such text the lookup in ICU.
    const bool mixed = line.rightToLeft || std::any_of(utf16.text.begin(), utf16.text.end(), [](char16_t c) {
                           return c >= 0x590 && (u_charDirection(c) == U_RIGHT_TO_LEFT ||
                                                 u_charDirection(c) == U_RIGHT_TO_LEFT_ARABIC);
                       });
    if (mixed) MarkNumbers(utf16);
    const int length = utf16.Size();
    // Taken only after MarkNumbers, which replaces the string; an earlier pointer would dangle.
    const auto* units = utf16.text.data();

    std::vector<int> spanOf(utf16.text.size());
    std::vector<Script> scripts(utf16.text.size());
    std::size_t span = 0;
    Script script = line.rightToLeft ? Arabic : Latin;
    for (int i = 0; i < length;) {
        const int from = i;
        UChar32 c;
        U16_NEXT(units, i, length, c);
        while (span + 1 < spans.size() && utf16.bytes[static_cast<std::size_t>(from)] >= spans[span].to) ++span;
        script = ScriptOf(c, script);
        // `script` itself never becomes Own, so the next shared sign still follows the real script
        // of its neighbour.
        const Script font = ownFontInUse && OwnFontHas(c) ? Own : script;
        // Both halves of a surrogate pair get the same values, so shapeParts can't cut between
        // them.
        for (int k = from; k < i; ++k) {
            scripts[static_cast<std::size_t>(k)] = font;
            spanOf[static_cast<std::size_t>(k)] = static_cast<int>(span);
        }
    }

    float pen = 0;
    // Needs a run with one font, one span and one direction, as shapeParts cuts it. Adds its
    // glyphs at `pen` and moves that on, so runs must come in the order in which they are seen.
    const auto shapeRun = [&](int from, int to, bool rightToLeft) {
        const TextSpan& style = spans[static_cast<std::size_t>(spanOf[static_cast<std::size_t>(from)])];
        if (style.width >= 0) {
            line.glyphs.push_back(
                {-1, 0, style.size, {pen, 0}, style.width, utf16.bytes[static_cast<std::size_t>(from)]});
            pen += style.width;
            return;
        }
        const Script which = scripts[static_cast<std::size_t>(from)];
        const FontFile& file = Get().files[which];
        // Letters whose file could not be loaded are left out and take no room.
        if (!file.shaper) return;
        const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
        // The whole text goes along, so that letters at the edge of the run join what stands beside them.
        hb_buffer_add_utf16(buffer.get(), reinterpret_cast<const std::uint16_t*>(units), length,
                            static_cast<unsigned>(from), to - from);
        // HarfBuzz returns right-to-left glyphs in visual order, so the pen moves right in both
        // directions. The guess that follows fills in script and language but keeps this
        // direction.
        hb_buffer_set_direction(buffer.get(), rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_guess_segment_properties(buffer.get());
        // A joined "fi" would swallow the dot that Turkish needs.
        constexpr auto toEnd = static_cast<unsigned>(-1);
        const hb_feature_t off[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, toEnd},
                                    {HB_TAG('k', 'e', 'r', 'n'), 0, 0, toEnd}};
        // The last argument is how many entries of `off` count. Latin loses its ligatures, and
        // with evenDigits its kerning too, which would shift digits against each other. Other
        // files, the player's included, keep their defaults, as Arabic depends on its joining.
        hb_shape(file.shaper, buffer.get(), off, which != Latin ? 0 : style.evenDigits ? 2 : 1);

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
        // For size 24, scale 0.92 and 1000 units per em, em is 22.08 and an advance of 500 units
        // becomes 11.04.
        const float em = style.size * file.scale, unit = em / file.unitsPerEm;
        // Bold lies one full set of files higher: Arabic is 1, bold Arabic 1 + 5 = 6.
        const int font = which + (style.bold ? scriptCount : 0);
        for (unsigned i = 0; i < count; ++i) {
            // Clusters count from the start of the whole text, not of the run, because the whole
            // text was handed over. They therefore index `units` and `bytes` directly.
            const char16_t first = units[infos[i].cluster];
            if (first == islandBegin || first == islandEnd) continue;
            Vec2 offset(static_cast<float>(places[i].x_offset), static_cast<float>(places[i].y_offset));
            float advance = static_cast<float>(places[i].x_advance) * unit;
            if (style.evenDigits && IsDigit(first)) {
                // Centres the digit in the common width: with a widest digit of 600 units, a "1"
                // of 400 moves right by 100 and still takes 600.
                offset.x += static_cast<float>(file.widestDigit - places[i].x_advance) / 2;
                advance = static_cast<float>(file.widestDigit) * unit;
            }
            line.glyphs.push_back(
                {font, infos[i].codepoint, em, Vec2(pen, 0) + offset * unit, advance, utf16.bytes[infos[i].cluster]});
            pen += advance;
        }
    };
    /// Cuts a run of one direction where the font or the style changes.
    const auto shapeParts = [&](int from, int to, bool rightToLeft) {
        std::vector<int> cuts{from};
        for (int i = from + 1; i < to; ++i) {
            const auto a = static_cast<std::size_t>(i - 1), b = static_cast<std::size_t>(i);
            if (scripts[a] != scripts[b] || spanOf[a] != spanOf[b]) cuts.push_back(i);
        }
        cuts.push_back(to);
        for (std::size_t k = 0; k + 1 < cuts.size(); ++k) {
            // A right-to-left run is seen from its end: cuts {0, 3, 7} give 3 to 7 first and then
            // 0 to 3.
            const std::size_t part = rightToLeft ? cuts.size() - 2 - k : k;
            shapeRun(cuts[part], cuts[part + 1], rightToLeft);
        }
    };

    if (!mixed) shapeParts(0, length, false);
    else {
        // Given outright rather than left to ICU, since the caller may have forced a direction
        // that the letters don't suggest.
        const UBiDiLevel base = line.rightToLeft ? 1 : 0;
        const std::unique_ptr<UBiDi, void (*)(UBiDi*)> bidi(ubidi_open(), ubidi_close);
        UErrorCode error = U_ZERO_ERROR;
        ubidi_setPara(bidi.get(), units, length, base, nullptr, &error);
        const int runs = ubidi_countRuns(bidi.get(), &error);
        // ICU functions do nothing once `error` holds a failure, so one check covers both calls.
        if (U_FAILURE(error)) throw std::runtime_error(Text("This text can't be ordered: ", u_errorName(error)));
        // Runs are numbered as seen, from the left, while `from` and `size` refer to the logical
        // text.
        for (int i = 0; i < runs; ++i) {
            std::int32_t from = 0, size = 0;
            const bool rightToLeft = ubidi_getVisualRun(bidi.get(), i, &from, &size) == UBIDI_RTL;
            shapeParts(from, from + size, rightToLeft);
        }
    }
    line.width = pen;
    return line;
}

void OwnFont::Set(std::vector<std::uint8_t> file) {
    FontFile own;
    // Loads into a separate FontFile first: if the bytes are no font, Load throws and the font in
    // use stays as it was.
    Get().Load(own, std::move(file), "The player's font");
    Get().SetOwn(std::move(own));
}
void OwnFont::Forget() { Get().SetOwn({}); }
OwnFont::Use::Use() { ownFontInUse = true; }
OwnFont::Use::~Use() { ownFontInUse = false; }

bool Fonts::IsJoined(int font) { return font >= 0 && font % scriptCount == Arabic; }

// The reference stays good while other letters are added. For the player's font it ends with the
// next Set or Forget.
const Fonts::Contours& Fonts::Outline(int font, std::uint32_t glyph) {
    static const Contours none;
    const Letter& letter = Get().Get(font, glyph);
    return letter.contours ? *letter.contours : none;
}

Fonts::Picture Fonts::Draw(int font, std::uint32_t glyph, float size, float shift) {
    Picture picture;
    Library& library = Get();
    const FT_Outline& letter = library.Get(font, glyph).outline;
    // So it is for a space, a glyph that couldn't be loaded and a font number out of range: the
    // picture stays 0 by 0.
    if (letter.n_points == 0) return picture;

    // A copy, because the steps below change the outline in place and the kept one serves every
    // size.
    FT_Outline outline{};
    if (FT_Outline_New(library.freetype, static_cast<FT_UInt>(letter.n_points), letter.n_contours, &outline))
        return picture;
    FT_Outline_Copy(&letter, &outline);
    // FreeType's matrices are in 16.16 fixed point: size 32 gives 32 / 1024 * 65536 = 2048.
    const auto scale = static_cast<FT_Fixed>(std::lround(size / outlineSize * 65536));
    const FT_Matrix matrix{scale, 0, 0, scale};
    FT_Outline_Transform(&outline, &matrix);
    FT_Outline_Translate(&outline, std::lround(shift * 64), 0);

    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // Rounds outwards to whole pixels: xMin -10 gives -1 and xMax 70 gives 2, so the picture is 3
    // wide. The box encloses the control points too and may exceed the ink, but never cuts it.
    const auto left = static_cast<int>(box.xMin >> 6), bottom = static_cast<int>(box.yMin >> 6);
    const auto edge = static_cast<int>((box.xMax + 63) >> 6), top = static_cast<int>((box.yMax + 63) >> 6);
    picture.left = left;
    picture.top = top;
    picture.width = edge - left;
    picture.height = top - bottom;
    // Filled with zeros, which matters because FreeType draws into the bitmap without clearing it.
    picture.coverage.resize(static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height));
    // Puts the corner of the box at the bitmap's origin. The move is by whole pixels, so the
    // fraction from `shift` survives.
    FT_Outline_Translate(&outline, -left * 64, -bottom * 64);
    FT_Bitmap bitmap{};
    bitmap.width = static_cast<unsigned>(picture.width);
    bitmap.rows = static_cast<unsigned>(picture.height);
    // A positive pitch puts the top row first, and being equal to the width it leaves no padding
    // between rows.
    bitmap.pitch = picture.width;
    bitmap.buffer = picture.coverage.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    FT_Outline_Get_Bitmap(library.freetype, &outline, &bitmap);
    FT_Outline_Done(library.freetype, &outline);
    return picture;
}

}  // namespace engine
