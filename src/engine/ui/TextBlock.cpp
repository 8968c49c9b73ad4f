/*
 * Turns text with tags into lines of placed letters that fit a given area, and paints them. Set
 * parses the text into parts, each a run of bytes with one look; Fit has Wrap break it into lines,
 * tries smaller letters if it doesn't fit, and at last cuts it with an ellipsis. Paint asks Fit
 * for its area and finds the part of each letter again by its byte. Positions are therefore bytes
 * of `rich.text` throughout, and the results in `kept` hold only until Set changes something.
 */
#include "engine/ui/TextBlock.h"

#include "engine/time/Time.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Interface.h"

#include <unicode/ubrk.h>
#include <unicode/utext.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>

namespace engine {
namespace {

// Holds the place of an icon in the text, so that it is measured and wrapped like a letter.
constexpr std::string_view spriteMark = "\uFFFC";
constexpr std::string_view ellipsis = "\u2026";
constexpr float smallestSize = 18;        // letters are never shrunk below this
constexpr float joinedLineHeight = 1.5f;  // of the size: what letters with marks above and below need

/// "red" as texts write it, in the colours of the theme.
bool FindTagColor(std::string_view name, Color& out) {
    static const std::map<std::string_view, std::string_view> plainNames{
        {"red", "tomato"},   {"green", "leaf"},       {"blue", "sky"},  {"yellow", "sun"},
        {"purple", "grape"}, {"orange", "tangerine"}, {"pink", "rose"}, {"black", "ink"}};
    // What begins with # may be a colour in digits or a name: "#red" can't be parsed as digits,
    // loses its # and ends up as "tomato".
    if (name.starts_with('#') && Color::Parse(name, out)) return true;
    if (name.starts_with('#')) name.remove_prefix(1);
    const auto found = plainNames.find(name);
    return Theme::FindColor(found != plainNames.end() ? found->second : name, out);
}

// The whole text has to be one number above 0: "12px", "0" and "-3" are refused.
bool ReadNumber(std::string_view text, float& out) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), out);
    return error == std::errc() && end == text.data() + text.size() && out > 0;
}

/// `name="star"` or `"star"`: the value alone.
std::string_view Unquote(std::string_view value) {
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    return value;
}

}  // namespace

// The parts cover the text without gaps: each begins where the one before ends, and none is empty.
// Empty text has no parts.
RichText RichText::Parse(std::string_view tagged) {
    RichText rich;
    struct Open {
        std::string_view tag;
        Part before;  // what holds again after its end
    };
    std::vector<Open> open;
    Part now;
    // Has to be called before `now` changes, so that the text up to here keeps its look.
    const auto endPart = [&] {
        now.to = static_cast<int>(rich.text.size());
        if (now.to > (rich.parts.empty() ? 0 : rich.parts.back().to)) rich.parts.push_back(now);
    };
    /// Applies a tag; false when it is none.
    const auto apply = [&](std::string_view tag) {
        if (tag.starts_with('/')) {
            // Searched from the back, so that of two open tags with one name the inner one ends
            // first.
            const auto found =
                std::find_if(open.rbegin(), open.rend(), [&](const Open& o) { return o.tag == tag.substr(1); });
            if (found == open.rend()) return false;
            endPart();
            // Before the erase, which takes away what `found` points to.
            now = found->before;
            open.erase(std::next(found).base());
            return true;
        }
        // "color=red" gives "color" and "red". Without a separator the name is the whole tag and
        // the value is empty.
        const std::size_t split = std::min(tag.find_first_of("= "), tag.size());
        const std::string_view name = tag.substr(0, split);
        std::string_view value = Unquote(tag.substr(std::min(split + 1, tag.size())));
        Part next = now;
        if (name == "color") {
            Color color;
            if (!FindTagColor(value, color)) return false;
            next.color = color;
        } else if (name == "size") {
            // "80%" sets a share of 0.8, "24" a size of its own. A share within another replaces
            // it and isn't multiplied.
            float number = 0;
            if (value.ends_with('%') && ReadNumber(value.substr(0, value.size() - 1), number))
                next.share = number / 100;
            else if (ReadNumber(value, number)) next.size = number;
            else return false;
        } else if (tag == "b") next.bold = true;
        else if (tag == "bounce") next.bounces = true;
        else if (name == "sprite") {
            if (value.starts_with("name=")) value = Unquote(value.substr(5));
            if (value.empty()) return false;
            // An icon has no closing tag: it gets a part that spans just its mark, and then the
            // look from before holds again.
            endPart();
            const Part before = now;
            now.sprite = value;
            rich.text += spriteMark;
            endPart();
            now = before;
            return true;
        } else return false;
        endPart();
        open.push_back({name, now});
        now = next;
        return true;
    };
    while (!tagged.empty()) {
        const std::size_t begin = std::min(tagged.find('<'), tagged.size());
        rich.text += tagged.substr(0, begin);
        tagged.remove_prefix(begin);
        if (tagged.empty()) break;
        const std::size_t end = tagged.find('>');
        // What is no tag stays as it was typed. Only the "<" is passed over, so in "a < b
        // <b>c</b>" the real tag behind it is still found.
        if (end != std::string_view::npos && apply(tagged.substr(1, end - 1))) tagged.remove_prefix(end + 1);
        else {
            rich.text += '<';
            tagged.remove_prefix(1);
        }
    }
    endPart();
    return rich;
}

std::string RichText::Plain() const {
    std::string plain = text;
    for (std::size_t at; (at = plain.find(spriteMark)) != std::string::npos;) plain.erase(at, spriteMark.size());
    return plain;
}

void TextBlock::Set(const std::string& text, const Style& newStyle) {
    const bool mirror = Interface::RightToLeft();
    // `set` lets the first call through even if it brings empty text and the default style.
    if (set && text == tagged && newStyle == style && mirror == mirrored) return;
    set = true;
    tagged = text;
    style = newStyle;
    mirrored = mirror;
    kept.clear();
    if (style.plain) {
        rich = {text, {}};
        if (!text.empty()) rich.parts.push_back({static_cast<int>(text.size())});
    } else rich = RichText::Parse(text);

    // Where the language is read from the right, a sentence that begins with a foreign name is, too.
    const bool hasJoined = std::any_of(rich.text.begin(), rich.text.end(), [](char c) {
        // In UTF-8 the later bytes of a letter are below 0xC0, so only first bytes can match.
        const auto byte = static_cast<unsigned char>(c);
        return byte >= 0xD6 && byte <= 0xDF;  // Hebrew, Arabic and their neighbours
    });
    direction = mirror && hasJoined ? TextDirection::RightToLeft : TextDirection::FromText;

    if (!style.smallCents) return;
    // Only a price at the last point counts: a digit before it and exactly two after, as in
    // "12.50". "1.234" and "3.5" stay as they are.
    const std::size_t point = rich.text.rfind('.');
    if (point == std::string::npos || point == 0) return;
    std::size_t end = point + 1;
    while (end < rich.text.size() && std::isdigit(static_cast<unsigned char>(rich.text[end]))) ++end;
    if (end != point + 3 || !std::isdigit(static_cast<unsigned char>(rich.text[point - 1]))) return;
    std::vector<RichText::Part> parts;
    for (const RichText::Part& part : rich.parts) {
        const int from = parts.empty() ? 0 : parts.back().to;
        // Cuts a part where the cents begin or end inside it: in "$12.50 off" one part up to 10
        // becomes three, up to 3, 6 and 10. Only the middle one is then made smaller, point
        // included.
        for (const std::size_t cut : {point, end})
            if (static_cast<int>(cut) > from && static_cast<int>(cut) < part.to) {
                parts.push_back(part);
                parts.back().to = static_cast<int>(cut);
            }
        parts.push_back(part);
    }
    int from = 0;
    for (RichText::Part& part : parts) {
        if (from >= static_cast<int>(point) && part.to <= static_cast<int>(end))
            part.share *= Theme::Number("font.centsScale");
        from = part.to;
    }
    rich.parts = std::move(parts);
}

// The looks of the bytes from `from` up to `to`, with ends counted from `from`: a part that ends
// at 8 gives 3 in a line that starts at 5. An icon is given a width, 1.1 of its size; -1 marks
// ordinary letters.
std::vector<TextSpan> TextBlock::Spans(int from, int to, float share) const {
    std::vector<TextSpan> spans;
    int begin = 0;
    for (const RichText::Part& part : rich.parts) {
        if (part.to > from && begin < to) {
            const float size = (part.size > 0 ? part.size : style.size) * part.share * share;
            spans.push_back({std::min(part.to, to) - from, size, part.bold, part.sprite.empty() ? -1 : size * 1.1f,
                             style.evenDigits});
        }
        begin = part.to;
    }
    return spans;
}

// Adds the lines to `laid` and sums up their size; false if some line is wider than allowed. With
// `close`, joined letters don't get their extra height.
bool TextBlock::Wrap(Laid& laid, float share, bool close) const {
    const std::string_view text = rich.text;
    bool allFit = true;
    const auto addLine = [&](int from, int to) {
        while (to > from && text[static_cast<std::size_t>(to - 1)] == ' ') --to;
        const std::vector<TextSpan> spans = Spans(from, to, share);
        Line line{Fonts::Shape(text.substr(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from)), spans,
                               direction),
                  from, style.line * share};
        for (const TextSpan& span : spans) line.height = std::max(line.height, span.size * style.line / style.size);
        if (!close && std::any_of(line.letters.glyphs.begin(), line.letters.glyphs.end(),
                                  [](const PlacedGlyph& g) { return g.font >= 0 && Fonts::IsJoined(g.font); }))
            line.height = std::max(line.height, joinedLineHeight * style.size * share);
        laid.size = {std::max(laid.size.x, line.letters.width), laid.size.y + line.height};
        laid.lines.push_back(std::move(line));
    };

    const int length = static_cast<int>(text.size());
    // Up to and including `length`, so that empty text, or the end after a last line break, still
    // makes a line. `laid.lines` is thus never empty.
    for (int from = 0; from <= length;) {  // each paragraph
        const std::size_t lineBreak = text.find('\n', static_cast<std::size_t>(from));
        const int end = lineBreak == std::string_view::npos ? length : static_cast<int>(lineBreak);
        const std::string_view paragraph =
            text.substr(static_cast<std::size_t>(from), static_cast<std::size_t>(end - from));
        const TextLine whole = Fonts::Shape(paragraph, Spans(from, end, share), direction);
        // A width below 0 means no limit. A text of one line isn't wrapped even if too wide; it is
        // reported as not fitting, so that Fit shrinks or cuts it.
        if (laid.width < 0 || whole.width <= laid.width + 0.5f || style.lines == 1) {
            addLine(from, end);
            allFit = allFit && (laid.width < 0 || whole.width <= laid.width + 0.5f);
        } else {
            // Glyphs may come in another order than the bytes, so each advance is first put at its
            // byte and then summed. Two letters of one byte, 10 and 12 wide, give 0, 10, 22; a
            // stretch is as wide as the difference of its ends.
            std::vector<float> reach(paragraph.size() + 1);  // width of the text up to each byte, in reading order
            for (const PlacedGlyph& glyph : whole.glyphs)
                reach[static_cast<std::size_t>(glyph.from) + 1] += glyph.advance;
            for (std::size_t i = 1; i < reach.size(); ++i) reach[i] += reach[i - 1];

            UErrorCode error = U_ZERO_ERROR;
            UText* source =
                utext_openUTF8(nullptr, paragraph.data(), static_cast<std::int64_t>(paragraph.size()), &error);
            UBreakIterator* breaks = ubrk_open(UBRK_LINE, "", nullptr, 0, &error);
            ubrk_setUText(breaks, source, &error);
            int begin = 0, last = 0;  // of the line, and the latest place where it may end
            // A line ends at the latest break before it gets too wide. With a limit of 100, words
            // of 45 and spaces of 5, the second word reaches 95 and the third 145: the line ends
            // after the second, and the third starts anew with 45.
            for (int next = ubrk_next(breaks); U_SUCCESS(error) && next != UBRK_DONE; next = ubrk_next(breaks)) {
                // Spaces at the end of a line don't count, as addLine drops them.
                int visible = next;
                while (visible > begin && paragraph[static_cast<std::size_t>(visible - 1)] == ' ') --visible;
                // "Muddle & Hill" stays on one line among Arabic words: at a line's edge the sign would change sides.
                const auto isAnd = [&](int i) {
                    return i >= 0 && i < static_cast<int>(paragraph.size()) &&
                           paragraph[static_cast<std::size_t>(i)] == '&';
                };
                if (whole.rightToLeft && (isAnd(next) || isAnd(visible - 1))) continue;
                const auto width = [&](int a) {
                    return reach[static_cast<std::size_t>(visible)] - reach[static_cast<std::size_t>(a)];
                };
                if (width(begin) > laid.width + 0.5f && last > begin) {
                    addLine(from + begin, from + last);
                    begin = last;
                }
                // Still too wide right after a new start: the piece can't be broken, so it sticks
                // out and the text counts as not fitting.
                if (width(begin) > laid.width + 0.5f) allFit = false;
                last = next;
            }
            ubrk_close(breaks);
            utext_close(source);
            addLine(from + begin, end);
        }
        from = end + 1;
    }
    return allFit;
}

// One attempt at a given share. `laid.size` still includes lines dropped here; EndWithEllipsis
// measures again.
TextBlock::Laid TextBlock::Fit(float width, float height, float share, bool close) const {
    Laid laid{width, height, share};
    laid.isCut = !Wrap(laid, share, close);
    std::size_t most = style.lines > 0 ? static_cast<std::size_t>(style.lines) : laid.lines.size();
    if (height >= 0) {
        float used = 0;
        std::size_t room = 0;
        while (room < laid.lines.size() && (used += laid.lines[room].height) <= height + 2) ++room;
        // At least one line stays, however low the area is. With height 50 and lines of 25, two
        // have room.
        most = std::min(most, std::max<std::size_t>(room, 1));
    }
    if (laid.lines.size() > most) {
        laid.isCut = true;
        laid.lines.resize(most);
    }
    return laid;
}

// Starts from all that is left of the paragraph, not from the wrapped line, so that letters fill
// the width up to the ellipsis.
void TextBlock::EndWithEllipsis(Laid& laid) const {
    Line& last = laid.lines.back();
    std::string_view text = std::string_view(rich.text).substr(static_cast<std::size_t>(last.from));
    text = text.substr(0, text.find('\n'));
    const int from = last.from, length = static_cast<int>(text.size());
    std::vector<std::pair<int, float>> letters;  // in reading order
    for (const PlacedGlyph& glyph : Fonts::Shape(text, Spans(from, from + length, laid.share), direction).glyphs)
        letters.emplace_back(glyph.from, glyph.advance);
    std::sort(letters.begin(), letters.end());
    const float size = style.size * laid.share;
    // The ellipsis takes its room first: if it is 15 wide, 100 leaves room for four letters of 20,
    // and the fifth, reaching 115, is cut off.
    float used = Fonts::Width(ellipsis, size);
    int end = length;
    for (const auto& [at, advance] : letters)
        if (laid.width >= 0 && (used += advance) > laid.width + 0.5f) {
            end = at;
            break;
        }
    while (end > 0 && text[static_cast<std::size_t>(end - 1)] == ' ') --end;

    std::string cut(text.substr(0, static_cast<std::size_t>(end)));
    cut += ellipsis;
    std::vector<TextSpan> spans = Spans(from, from + end, laid.share);
    spans.push_back({static_cast<int>(cut.size()), size});
    last.letters = Fonts::Shape(cut, spans, direction);
    laid.size = Vec2(0);
    for (const Line& line : laid.lines)
        laid.size = {std::max(laid.size.x, line.letters.width), laid.size.y + line.height};
}

// The result lives in `kept`, latest use first, at most four of them. Later calls with other sizes
// or a Set can remove it, so the reference is for use at once.
const TextBlock::Laid& TextBlock::Fit(float width, float height) const {
    for (auto it = kept.begin(); it != kept.end(); ++it) {
        const bool same = it->width == width && it->height == height;
        // What was laid without limits also holds where there is more room than it needs.
        const bool roomy = it->width < 0 && it->height < 0 && (width < 0 || it->size.x <= width + 0.5f) &&
                           (height < 0 || it->size.y <= height + 2);
        if (!same && !roomy) continue;
        kept.splice(kept.begin(), kept, it);
        return kept.front();
    }
    Laid laid;
    for (const float share : {1.0f, 0.95f, 0.9f, 0.85f}) {
        // The full size is tried in any case; below that letters stop at `smallestSize`. Size 19
        // is tried at 0.95, which is 18.05, but not at 0.9.
        if (share < 1 && style.size * share < smallestSize) break;
        laid = Fit(width, height, share);
        if (!laid.isCut) break;
    }
    // Joined letters rather stand closer than lose a line.
    if (laid.isCut)
        if (Laid closer = Fit(width, height, laid.share, true); !closer.isCut) laid = std::move(closer);
    if (laid.isCut) EndWithEllipsis(laid);
    kept.push_front(std::move(laid));
    if (kept.size() > 4) kept.pop_back();
    return kept.front();
}

void TextBlock::Paint(Brush& brush, Rect area, Anchor align, Color color) const {
    const Laid& laid = Fit(area.width, area.height);
    const float side = brush.IsMirrored() ? 1 - align.min.x : align.min.x;
    // Here y grows upwards and lines go down from `top`. The spare height lies below the text in
    // the share `min.y`: with 100 for a text of 40, 1 puts the top at 100, 0.5 at 70.
    float top = area.y + laid.size.y + (area.height - laid.size.y) * align.min.y;
    for (const Line& line : laid.lines) {
        const float size = style.size * laid.share;
        const Vec2 start(area.x + (area.width - line.letters.width) * side,
                         top - line.height / 2 - Fonts::capHeight / 2 * size);
        top -= line.height;
        for (const PlacedGlyph& glyph : line.letters.glyphs) {
            const int at = line.from + glyph.from;
            // The search leaves out the last part, so anything beyond the others falls to it and
            // `part` is always valid.
            const auto part = std::upper_bound(rich.parts.begin(), rich.parts.end() - 1, at,
                                               [](int byte, const RichText::Part& p) { return byte < p.to; });
            Vec2 place = start;
            // Letters only hop upwards, by up to a fifth of the size, each a little after the one
            // before. The time is cut to an hour before it becomes a float, which would lose the
            // fractions of a large number.
            if (part->bounces && !Theme::calm)
                place.y += std::abs(std::sin(static_cast<float>(std::fmod(Time::realNow, 3600) * 4) -
                                             static_cast<float>(at) * 0.5f)) *
                           size * 0.2f;
            // A tag's colour replaces the given one but fades along with it.
            const Color ink = part->color ? part->color->WithAlpha(part->color->a * color.a) : color;
            if (glyph.font >= 0) brush.Letter(glyph, place, ink);
            else
                brush.Icon(part->sprite,
                           {place.x + glyph.position.x, place.y - glyph.size * 0.2f, glyph.advance, glyph.size * 1.1f},
                           ink);
        }
    }
}

}  // namespace engine
