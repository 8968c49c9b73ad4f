/*
 * Turns values into CBOR and back, and wraps the result in a file with a checksum. `SaveWriter`
 * appends to its bytes, while `SaveReader` takes from the front of what is left and throws
 * `SaveError` at whatever doesn't fit. Shared texts stay out of the written bytes: only their
 * places are noted, and `PutInto` sets them in at the end. A `SaveList` holds its values already
 * encoded, so it is copied into another writer without being read again.
 */
#include "engine/storage/SaveList.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/storage/UserFiles.h"

#include <boost/crc.hpp>
#include <nlohmann/json.hpp>

#include <bit>
#include <cstring>
#include <ostream>

namespace engine {
namespace {

static_assert(std::endian::native == std::endian::little, "vectors are stored as they lie in memory");

// How CBOR, the format of RFC 8949, numbers its kinds of values.
enum Major { Positive, Negative, ByteString, TextString, Array, Pairs, Tag, Simple };
// Each is a complete first byte: 0xF4 is 7 in the top three bits and 20 in the lower five.
enum SimpleValue : std::uint8_t { False = 0xF4, True = 0xF5, Null = 0xF6, Float32 = 0xFA, Float64 = 0xFB };

/// What a value means that is stored as bytes or a number. Files hold these: never change them.
enum Meaning : std::uint16_t {
    SaveFileMark = 55799,  // the mark for any file of CBOR
    // The names below count up from here, `Floats` being 60001 and `Microseconds` 60005. One put
    // in between would shift those after it and make existing files unreadable.
    MoneyUnits = 60000,
    Floats,
    Ints,
    Rotation,
    ColorChannels,
    Microseconds  // since 1970
};

// Stores the memory of the value as it lies. A `Vec3` of three floats becomes D9 EA 61 for the
// kind, 4C for twelve bytes, then the bytes.
template <class T>
void WritePacked(SaveWriter& out, Meaning meaning, const T& value) {
    out.Kind(meaning);
    out.Bytes({reinterpret_cast<const std::uint8_t*>(&value), sizeof value});
}

template <class T>
void ReadPacked(SaveReader& in, Meaning meaning, T& value) {
    in.Kind(meaning);
    const auto bytes = in.Bytes();
    // `Vec2`, `Vec3` and `Vec4` share one kind, so only the size tells them apart. The copy below
    // is needed because the bytes may lie at any address.
    if (bytes.size() != sizeof value) throw SaveError("expected another number of values");
    std::memcpy(&value, bytes.data(), sizeof value);
}

std::uint32_t Checksum(std::span<const std::uint8_t> bytes) {
    boost::crc_32_type sum;
    sum.process_bytes(bytes.data(), bytes.size());
    return sum.checksum();
}

}  // namespace

// Adds one step in front of the place: "b" within "a" becomes "a/b". An error can so gather its
// path on the way out.
SaveError SaveError::Within(std::string_view outer) const {
    return {place.empty() ? std::string(outer) : std::string(outer) + "/" + place, fault};
}

// Writing

void SaveWriter::Head(int major, std::uint64_t number) {
    const int size = number < 24 ? 0 : number <= 0xFF ? 1 : number <= 0xFFFF ? 2 : number <= 0xFFFFFFFF ? 4 : 8;
    const int code = size == 0 ? static_cast<int>(number) : 24 + std::countr_zero(static_cast<unsigned>(size));
    bytes.push_back(static_cast<std::uint8_t>(major << 5 | code));
    for (int i = size - 1; i >= 0; --i) bytes.push_back(static_cast<std::uint8_t>(number >> (8 * i)));
}

void SaveWriter::Nothing() { bytes.push_back(Null); }
void SaveWriter::Truth(bool value) { bytes.push_back(value ? True : False); }
void SaveWriter::Whole(std::int64_t value) {
    // Negative numbers are stored as -1 minus the value, which is what ~ gives: -1 becomes 0 and
    // -500 becomes 499. Unlike a change of sign, this can't overflow at the lowest number.
    if (value >= 0) Head(Positive, static_cast<std::uint64_t>(value));
    else Head(Negative, static_cast<std::uint64_t>(~value));
}
void SaveWriter::Whole(std::uint64_t value) { Head(Positive, value); }
void SaveWriter::Number(float value) {
    bytes.push_back(Float32);
    // The bits go out highest byte first, unlike packed vectors: 1.5 becomes FA 3F C0 00 00.
    const auto bits = std::bit_cast<std::uint32_t>(value);
    for (int i = 3; i >= 0; --i) bytes.push_back(static_cast<std::uint8_t>(bits >> (8 * i)));
}
void SaveWriter::Number(double value) {
    bytes.push_back(Float64);
    const auto bits = std::bit_cast<std::uint64_t>(value);
    for (int i = 7; i >= 0; --i) bytes.push_back(static_cast<std::uint8_t>(bits >> (8 * i)));
}
void SaveWriter::Text(std::string_view value) {
    Head(TextString, value.size());
    bytes.insert(bytes.end(), value.begin(), value.end());
}
void SaveWriter::Bytes(std::span<const std::uint8_t> value) {
    Head(ByteString, value.size());
    bytes.insert(bytes.end(), value.begin(), value.end());
}
// Writes only the count. The caller must follow with exactly that many values, or for `Map` that
// many pairs, or all that comes after is misread.
void SaveWriter::List(std::size_t size) { Head(Array, size); }
void SaveWriter::Map(std::size_t size) { Head(Pairs, size); }
void SaveWriter::Kind(std::uint16_t tag) { Head(Tag, tag); }

// Reading

std::span<const std::uint8_t> SaveReader::Take(std::uint64_t size) {
    if (size > rest.size()) throw SaveError("the data ends too early");
    const auto taken = rest.first(size);
    rest = rest.subspan(size);
    return taken;
}

std::uint64_t SaveReader::Head(int major, const char* expected) {
    if (rest.empty()) throw SaveError("the data ends too early");
    // Looks before taking, so that a value of the wrong kind is still there after the error.
    if (rest.front() >> 5 != major) throw SaveError(std::string("expected ") + expected);
    const int code = Take(1).front() & 31;
    if (code < 24) return static_cast<std::uint64_t>(code);
    // 28 to 30 have no meaning in CBOR, and 31 stands for an open length, which `SaveWriter`
    // doesn't write.
    if (code > 27) throw SaveError("the data is damaged");
    std::uint64_t number = 0;
    // Codes 24 to 27 mean 1, 2, 4 or 8 bytes. For 19 01 F4 the code is 25, so two bytes are taken:
    // 1 * 256 + 244 = 500.
    for (const std::uint8_t byte : Take(std::uint64_t{1} << (code - 24))) number = number << 8 | byte;
    return number;
}

// Takes the byte only if it is null, so a caller can ask first and then read something else.
bool SaveReader::Nothing() {
    if (rest.empty() || rest.front() != Null) return false;
    Take(1);
    return true;
}

bool SaveReader::Truth() {
    if (rest.empty() || (rest.front() != True && rest.front() != False)) throw SaveError("expected true or false");
    return Take(1).front() == True;
}

std::pair<bool, std::uint64_t> SaveReader::SignAndSize() {
    const bool negative = !rest.empty() && rest.front() >> 5 == Negative;
    const std::uint64_t size = Head(negative ? Negative : Positive, "a whole number");
    // The value is -1 minus the size, so INT64_MAX is the largest size that still fits: it gives
    // INT64_MIN. Positive numbers may use all 64 bits here.
    if (negative && size > INT64_MAX) throw SaveError("the number is too large or too small");
    return {negative, size};
}

double SaveReader::Number() {
    if (rest.empty() || (rest.front() != Float32 && rest.front() != Float64))
        throw SaveError("expected a number with a fraction");
    const bool isShort = Take(1).front() == Float32;
    std::uint64_t bits = 0;
    for (const std::uint8_t byte : Take(isShort ? 4 : 8)) bits = bits << 8 | byte;
    // Either width is accepted, and a float becomes a double without loss. Whole numbers were
    // refused above.
    return isShort ? std::bit_cast<float>(static_cast<std::uint32_t>(bits)) : std::bit_cast<double>(bits);
}

std::string_view SaveReader::Text() {
    const auto text = Take(Head(TextString, "a text"));
    return {reinterpret_cast<const char*>(text.data()), text.size()};
}

std::span<const std::uint8_t> SaveReader::Bytes() { return Take(Head(ByteString, "bytes")); }

std::size_t SaveReader::List() {
    const std::uint64_t size = Head(Array, "a list");
    // Stops a damaged count before a caller makes room for it or loops over it.
    if (size > rest.size()) throw SaveError("the data ends too early");  // each value takes a byte at least
    return size;
}

std::size_t SaveReader::Map() {
    const std::uint64_t size = Head(Pairs, "named values");
    // A pair takes two bytes at least. Dividing what is left avoids doubling a huge count, which
    // could overflow.
    if (size > rest.size() / 2) throw SaveError("the data ends too early");
    return size;
}

void SaveReader::Kind(std::uint16_t tag) {
    if (rest.empty() || rest.front() >> 5 != Tag || Head(Tag, "") != tag)
        throw SaveError("expected a value of another kind");
}

bool SaveReader::TextIsNext() const { return !rest.empty() && rest.front() >> 5 == TextString; }

// Passes over one value with all that it contains, by counting instead of calling itself, so deep
// nesting costs no stack. For [1, [2, 3]] the count goes from 1 to 2 after the outer head, 1 after
// the 1, 2 after the inner head, then 1 and 0.
void SaveReader::Skip() {
    for (std::uint64_t left = 1; left > 0; --left) {
        if (rest.empty()) throw SaveError("the data ends too early");
        switch (rest.front() >> 5) {
            case Positive:
            case Negative:
                SignAndSize();
                break;
            case ByteString:
                Bytes();
                break;
            case TextString:
                Text();
                break;
            case Array:
                left += List();
                break;
            case Pairs:
                left += 2 * Map();
                break;
            case Tag:
                Head(Tag, "");
                // A tag is no value of its own; the one it marks is still to come.
                ++left;
                break;
            default:
                // Any other simple value ends up in `Truth`, which throws.
                if (rest.front() == Float32 || rest.front() == Float64) Number();
                else if (!Nothing()) Truth();
        }
    }
}

SaveReader::Deeper::Deeper(SaveReader& reader) : reader(reader) {
    // Refused before counting up, so a failed attempt leaves the depth as it was.
    if (reader.depth >= 100) throw SaveError("the data is nested too deeply");
    ++reader.depth;
}

// Values

void SharedTexts::Add(const SharedTexts& others, std::size_t behind) {
    for (const Place& place : others.places) places.push_back({place.at + behind, place.text});
}

std::vector<std::uint8_t> SharedTexts::PutInto(std::span<const std::uint8_t> bytes) const {
    SaveWriter whole;
    std::size_t size = bytes.size();
    // 9 is the longest head: one byte and a number of eight.
    for (const Place& place : places) size += place.text.Get().size() + 9;
    whole.bytes.reserve(size);
    std::size_t done = 0;
    const auto copyUntil = [&](std::size_t end) {
        whole.bytes.insert(whole.bytes.end(), bytes.begin() + std::ptrdiff_t(done),
                           bytes.begin() + std::ptrdiff_t(end));
        done = end;
    };
    // Places count in the bytes without texts and must ascend. With 10 bytes and places 4 and 7,
    // this copies 0 to 4, a text, 4 to 7, a text, and then the rest.
    for (const Place& place : places) {
        copyUntil(place.at);
        whole.Text(place.text.Get());
    }
    copyUntil(bytes.size());
    return std::move(whole.bytes);
}

// An empty text is written at once. Any other leaves no byte here, so two in a row note the same
// place and keep their order.
void WriteSaved(SaveWriter& out, const SharedText& value) {
    if (value.Empty()) out.Text({});
    else out.texts.places.push_back({out.bytes.size(), value});
}
void ReadSaved(SaveReader& in, SharedText& value) { value = std::string(in.Text()); }

void WriteSaved(SaveWriter& out, const SaveList& value) {
    out.List(value.count);
    // Must stand between the head and the bytes: here the writer's size is exactly where the
    // list's own bytes will begin.
    out.texts.Add(value.texts, out.bytes.size());
    out.bytes.insert(out.bytes.end(), value.bytes.begin(), value.bytes.end());
}
void ReadSaved(SaveReader& in, SaveList& value) {
    value.count = in.List();
    const auto start = in.Rest();
    // Skipping finds where the list ends and rejects broken data, without knowing what the values
    // are. The bytes in between are kept as they are.
    for (std::size_t i = 0; i < value.count; ++i) in.Skip();
    const auto taken = start.first(start.size() - in.Rest().size());
    value.bytes.assign(taken.begin(), taken.end());
    // In data that was read, the texts already lie among the bytes.
    value.texts = {};
}
// Comparing `bytes` alone wouldn't do: a list may keep its texts apart, while the same list read
// back has them inside.
bool SaveList::operator==(const SaveList& other) const { return count == other.count && Whole() == other.Whole(); }

void WriteSaved(SaveWriter& out, Money value) {
    out.Kind(MoneyUnits);
    out.Whole(value.Units());
}
void ReadSaved(SaveReader& in, Money& value) {
    in.Kind(MoneyUnits);
    value = Money::FromUnits(in.Whole<std::int64_t>());
}
void WriteSaved(SaveWriter& out, Vec2 value) { WritePacked(out, Floats, value); }
void ReadSaved(SaveReader& in, Vec2& value) { ReadPacked(in, Floats, value); }
void WriteSaved(SaveWriter& out, Vec3 value) { WritePacked(out, Floats, value); }
void ReadSaved(SaveReader& in, Vec3& value) { ReadPacked(in, Floats, value); }
void WriteSaved(SaveWriter& out, Vec4 value) { WritePacked(out, Floats, value); }
void ReadSaved(SaveReader& in, Vec4& value) { ReadPacked(in, Floats, value); }
void WriteSaved(SaveWriter& out, Int2 value) { WritePacked(out, Ints, value); }
void ReadSaved(SaveReader& in, Int2& value) { ReadPacked(in, Ints, value); }
// Goes through a `Vec4` so that the file holds x, y, z, w however `Quat` lies in memory. Its
// constructor takes w first, as seen in the reading below.
void WriteSaved(SaveWriter& out, Quat value) { WritePacked(out, Rotation, Vec4(value.x, value.y, value.z, value.w)); }
void ReadSaved(SaveReader& in, Quat& value) {
    Vec4 v;
    ReadPacked(in, Rotation, v);
    value = Quat(v.w, v.x, v.y, v.z);
}
void WriteSaved(SaveWriter& out, Color value) { WritePacked(out, ColorChannels, value); }
void ReadSaved(SaveReader& in, Color& value) { ReadPacked(in, ColorChannels, value); }

void WriteSaved(SaveWriter& out, std::chrono::system_clock::time_point value) {
    out.Kind(Microseconds);
    out.Whole(std::int64_t{std::chrono::duration_cast<std::chrono::microseconds>(value.time_since_epoch()).count()});
}
void ReadSaved(SaveReader& in, std::chrono::system_clock::time_point& value) {
    in.Kind(Microseconds);
    const std::chrono::microseconds since1970(in.Whole<std::int64_t>());
    // About 250 years either way. A clock that counts nanoseconds in 64 bits reaches some 292
    // years, so a damaged number is refused before the conversion can overflow.
    constexpr std::chrono::hours farthest(24 * 365 * 250);
    if (since1970 > farthest || since1970 < -farthest) throw SaveError("there is no such time");
    value = std::chrono::system_clock::time_point(since1970);
}

std::string SaveList::ToText() const {
    using Json = nlohmann::ordered_json;
    // Without `ignore` the library would throw at the tags that `Kind` writes. The text therefore
    // shows money and times as bare numbers.
    return Json::from_cbor(ToBytes(*this), true, true, Json::cbor_tag_handler_t::ignore)
        .dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::ostream& operator<<(std::ostream& out, const SaveList& list) { return out << list.ToText(); }

// Files

void detail::WriteSaveBytes(const std::filesystem::path& file, std::span<const std::uint8_t> content) {
    SaveWriter out;
    // Room for the wrapping: at most 3 bytes for the mark, 1 for the list, 5 for the checksum and
    // 9 for the head of the content.
    out.bytes.reserve(content.size() + 24);
    out.Kind(SaveFileMark);
    out.List(2);
    out.Whole(std::uint64_t{Checksum(content)});
    out.Bytes(content);
    WriteFile(file, out.bytes);
}

std::vector<std::uint8_t> detail::ReadSaveBytes(const std::filesystem::path& file) {
    const std::vector<std::uint8_t> all = ReadBytes(file);
    try {
        SaveReader in(all);
        in.Kind(SaveFileMark);
        if (in.List() != 2) throw SaveError("expected another number of values");
        const auto checksum = in.Whole<std::uint32_t>();
        const auto content = in.Bytes();
        // Bytes after the content count as damage too, since the checksum doesn't cover them.
        if (checksum != Checksum(content) || !in.Rest().empty()) throw SaveError("its checksum is wrong");
        // Copied, because `content` points into `all`, which ends with this function.
        return {content.begin(), content.end()};
    } catch (const SaveError& e) {
        // Callers get the same kind of error whether the file can't be opened or holds the wrong
        // thing, here with its name.
        throw FileError(Text(file.string(), " is damaged or no save file: ", e.what()));
    }
}

void detail::ThrowUnreadable(const std::filesystem::path& file, const SaveError& error) {
    throw FileError(Text(file.string(), " can't be read: ", error.what()));
}

}  // namespace engine
