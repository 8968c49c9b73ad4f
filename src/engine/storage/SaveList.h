#pragma once
// Saved values: what they may be, and how they are written and read.
//
// Numbers, Money, texts, SharedText, enumerations, vectors, Quat, Color, times (std::chrono::system_clock), bytes, and
// lists, maps, optionals and described structs of all these. To make a struct of your own storable, describe it:
//
//     struct Visit { int day = 0; Money spent; std::vector<std::string> cars; };
//     BOOST_DESCRIBE_STRUCT(Visit, (), (day, spent, cars))
//
// A struct is stored by the names of its members, so that it may change without costing anybody an old game: members
// that only the stored one has are passed over, and those that it lacks stay as they are.

#include "engine/base/Money.h"
#include "engine/base/math.h"
#include "engine/storage/SharedText.h"

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <boost/describe/enum_from_string.hpp>
#include <boost/describe/enum_to_string.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>

#include <array>
#include <chrono>
#include <filesystem>
#include <iosfwd>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

namespace engine {

/// A stored value isn't what the reader expects: another kind, another length, a missing member, damaged bytes.
class SaveError : public std::runtime_error {
public:
    explicit SaveError(const std::string& fault) : runtime_error(fault), fault(fault) {}
    /// The same fault, seen from one level further out: "cars/3/price: ...".
    SaveError Within(std::string_view place) const;

private:
    SaveError(std::string place, const std::string& fault)
        : runtime_error(place + ": " + fault), place(std::move(place)), fault(fault) {}
    std::string place, fault;
};

/// Long texts that a stretch of saved bytes refers to instead of holding them.
struct SharedTexts {
    struct Place {
        std::size_t at;  // before this byte
        SharedText text;
    };
    std::vector<Place> places;  // in order

    void Add(const SharedTexts& others, std::size_t behind);
    /// The bytes with all texts in their places.
    std::vector<std::uint8_t> PutInto(std::span<const std::uint8_t> bytes) const;
};

/// The values that a component hands over to be saved, in order, and takes back in the same order:
///
///     SaveList SaveMembers() override { return {day, spent, cars}; }
///     void LoadMembers(const SaveList& members) override { members.Read(day, spent, cars); }
///
/// Read is all or nothing: when there are too many values, or one is of another kind, it throws SaveError and changes
/// nothing. Values that were added at the end since the game was saved keep what they have.
class SaveList {
public:
    SaveList() = default;
    template <class First, class... Rest>
    requires(sizeof...(Rest) > 0 || !std::is_same_v<First, SaveList>) SaveList(const First& first, const Rest&... rest);

    template <class T>
    void Add(const T& value);

    std::size_t Size() const { return count; }
    template <class... T>
    void Read(T&... members) const;
    /// One value, for lists whose length or kinds vary.
    template <class T>
    T Get(std::size_t index) const;

    bool operator==(const SaveList& other) const;
    std::string ToText() const;  // as JSON, for people
    // Stands in here so that nothing else is turned into a list to be printed.
    friend std::ostream& operator<<(std::ostream& out, const SaveList& list);

private:
    friend void WriteSaved(class SaveWriter& out, const SaveList& value);
    friend void ReadSaved(class SaveReader& in, SaveList& value);

    std::vector<std::uint8_t> Whole() const { return texts.PutInto(bytes); }

    std::vector<std::uint8_t> bytes;  // one value behind the other
    SharedTexts texts;
    std::size_t count = 0;
};

/// A value as bytes, and back. FromBytes throws SaveError and then leaves `value` as it was.
template <class T>
std::vector<std::uint8_t> ToBytes(const T& value);
template <class T>
void FromBytes(std::span<const std::uint8_t> bytes, T& value);

/// A whole file of one value. A damaged or cut-off file is recognised: reading throws FileError and changes nothing.
template <class T>
void WriteSaveFile(const std::filesystem::path& file, const T& value);
template <class T>
void ReadSaveFile(const std::filesystem::path& file, T& value);

// How it is done. Types that can't be described write a WriteSaved and a ReadSaved of their own in their namespace.

/// Appends values as CBOR.
class SaveWriter {
public:
    std::vector<std::uint8_t> bytes;
    SharedTexts texts;

    void Nothing();
    void Truth(bool value);
    void Whole(std::int64_t value);
    void Whole(std::uint64_t value);
    void Number(float value);
    void Number(double value);
    void Text(std::string_view value);
    void Bytes(std::span<const std::uint8_t> value);
    void List(std::size_t size);   // that many values follow
    void Map(std::size_t size);    // that many pairs follow
    void Kind(std::uint16_t tag);  // says what the next value means

private:
    void Head(int major, std::uint64_t number);
};

/// Takes the values back. Each throws SaveError when something else comes next.
class SaveReader {
public:
    explicit SaveReader(std::span<const std::uint8_t> bytes) : rest(bytes) {}

    bool Nothing();  // false, and nothing is taken, when a value comes next
    bool Truth();
    template <std::integral T>
    T Whole() {
        const auto [negative, size] = SignAndSize();
        if (negative ? !std::in_range<T>(~static_cast<std::int64_t>(size)) : !std::in_range<T>(size))
            throw SaveError("the number is too large or too small");
        return static_cast<T>(negative ? ~size : size);
    }
    double Number();
    std::string_view Text();
    std::span<const std::uint8_t> Bytes();
    std::size_t List();
    std::size_t Map();
    void Kind(std::uint16_t tag);
    bool TextIsNext() const;

    void Skip();
    std::span<const std::uint8_t> Rest() const { return rest; }

    /// Held while reading what may contain itself, so that no file can nest without end.
    class Deeper {
    public:
        explicit Deeper(SaveReader& reader);
        ~Deeper() { --reader.depth; }
        Deeper(const Deeper&) = delete;

    private:
        SaveReader& reader;
    };

private:
    std::pair<bool, std::uint64_t> SignAndSize();  // a negative number n comes as ~n
    std::uint64_t Head(int major, const char* expected);
    std::span<const std::uint8_t> Take(std::uint64_t size);

    std::span<const std::uint8_t> rest;
    int depth = 0;
};

void WriteSaved(SaveWriter& out, const SaveList& value);
void ReadSaved(SaveReader& in, SaveList& value);
void WriteSaved(SaveWriter& out, const SharedText& value);  // like any text
void ReadSaved(SaveReader& in, SharedText& value);
void WriteSaved(SaveWriter& out, Money value);
void ReadSaved(SaveReader& in, Money& value);
void WriteSaved(SaveWriter& out, Vec2 value);
void ReadSaved(SaveReader& in, Vec2& value);
void WriteSaved(SaveWriter& out, Vec3 value);
void ReadSaved(SaveReader& in, Vec3& value);
void WriteSaved(SaveWriter& out, Vec4 value);
void ReadSaved(SaveReader& in, Vec4& value);
void WriteSaved(SaveWriter& out, Int2 value);
void ReadSaved(SaveReader& in, Int2& value);
void WriteSaved(SaveWriter& out, Quat value);
void ReadSaved(SaveReader& in, Quat& value);
void WriteSaved(SaveWriter& out, Color value);
void ReadSaved(SaveReader& in, Color& value);
void WriteSaved(SaveWriter& out, std::chrono::system_clock::time_point value);  // to the microsecond
void ReadSaved(SaveReader& in, std::chrono::system_clock::time_point& value);

template <class T>
void WriteSaved(SaveWriter& out, const T& value);
template <class T>
void ReadSaved(SaveReader& in, T& value);

// Private:

namespace detail {

template <class T>
concept SavedMap = requires {
    typename T::mapped_type;
};
template <class T>
concept SavedOptional = requires(const T& v) {
    v.has_value();
};
template <class T>
concept SavedList = requires(const T& v) {
    typename T::value_type;
    v.begin();
};
template <class T>
concept SavedByteList = SavedList<T> && std::is_same_v<typename T::value_type, std::uint8_t>;

template <class T>
using SavedMembers =
    boost::describe::describe_members<T, boost::describe::mod_any_access | boost::describe::mod_inherited>;

template <class F>
void ReadWithin(std::string_view place, F read) {
    try {
        read();
    } catch (const SaveError& e) {
        throw e.Within(place);
    }
}

void WriteSaveBytes(const std::filesystem::path& file, std::span<const std::uint8_t> content);
std::vector<std::uint8_t> ReadSaveBytes(const std::filesystem::path& file);
[[noreturn]] void ThrowUnreadable(const std::filesystem::path& file, const SaveError& error);

}  // namespace detail

template <class T>
void WriteSaved(SaveWriter& out, const T& value) {
    if constexpr (std::is_same_v<T, bool>) out.Truth(value);
    else if constexpr (std::is_enum_v<T>) {
        const char* name = nullptr;
        if constexpr (boost::describe::has_describe_enumerators<T>::value)
            name = boost::describe::enum_to_string(value, nullptr);
        if (name) out.Text(name);
        else out.Whole(static_cast<std::int64_t>(value));  // flags
    } else if constexpr (std::is_integral_v<T>) {
        if constexpr (std::is_signed_v<T>) out.Whole(std::int64_t{value});
        else out.Whole(std::uint64_t{value});
    } else if constexpr (std::is_floating_point_v<T>) out.Number(value);
    else if constexpr (std::is_convertible_v<const T&, std::string_view>) out.Text(value);
    else if constexpr (detail::SavedOptional<T>) {
        if (value) WriteSaved(out, *value);
        else out.Nothing();
    } else if constexpr (detail::SavedMap<T>) {
        out.Map(value.size());
        for (const auto& [key, item] : value) {
            WriteSaved(out, key);
            WriteSaved(out, item);
        }
    } else if constexpr (detail::SavedByteList<T>) out.Bytes(value);
    else if constexpr (detail::SavedList<T>) {
        out.List(value.size());
        for (const typename T::value_type& item : value) WriteSaved(out, item);
    } else {
        static_assert(boost::describe::has_describe_members<T>::value, "Describe this type, so that it can be saved");
        using Members = detail::SavedMembers<T>;
        out.Map(boost::mp11::mp_size<Members>::value);
        boost::mp11::mp_for_each<Members>([&](auto d) {
            out.Text(d.name);
            WriteSaved(out, value.*d.pointer);
        });
    }
}

template <class T>
void ReadSaved(SaveReader& in, T& value) {
    if constexpr (std::is_same_v<T, bool>) value = in.Truth();
    else if constexpr (std::is_enum_v<T>) {
        if constexpr (boost::describe::has_describe_enumerators<T>::value)
            if (in.TextIsNext()) {
                const std::string name(in.Text());
                if (boost::describe::enum_from_string(name.c_str(), value)) return;
                throw SaveError("there is no '" + name + "' among the values it can have");
            }
        value = static_cast<T>(in.Whole<std::underlying_type_t<T>>());
    } else if constexpr (std::is_integral_v<T>) value = in.Whole<T>();
    else if constexpr (std::is_floating_point_v<T>) value = static_cast<T>(in.Number());
    else if constexpr (std::is_same_v<T, std::string>) value = in.Text();
    else if constexpr (detail::SavedOptional<T>) {
        if (in.Nothing()) return value.reset();
        typename T::value_type item{};
        ReadSaved(in, item);
        value = std::move(item);
    } else if constexpr (detail::SavedMap<T>) {
        const SaveReader::Deeper deeper(in);
        value.clear();
        for (std::size_t left = in.Map(); left > 0; --left) {
            typename T::key_type key{};
            ReadSaved(in, key);
            ReadSaved(in, value[std::move(key)]);
        }
    } else if constexpr (requires { std::tuple_size<T>::value; }) {  // std::array
        const SaveReader::Deeper deeper(in);
        if constexpr (detail::SavedByteList<T>) {
            const auto bytes = in.Bytes();
            if (bytes.size() != value.size()) throw SaveError("expected another number of bytes");
            std::copy(bytes.begin(), bytes.end(), value.begin());
        } else {
            if (in.List() != value.size()) throw SaveError("expected another number of values");
            for (auto& item : value) ReadSaved(in, item);
        }
    } else if constexpr (detail::SavedByteList<T>) {
        const auto bytes = in.Bytes();
        value.assign(bytes.begin(), bytes.end());
    } else if constexpr (detail::SavedList<T>) {
        const SaveReader::Deeper deeper(in);
        const std::size_t size = in.List();
        value.clear();
        for (std::size_t i = 0; i < size; ++i) {
            typename T::value_type item{};
            detail::ReadWithin(std::to_string(i), [&] { ReadSaved(in, item); });
            value.insert(value.end(), std::move(item));
        }
    } else {
        static_assert(boost::describe::has_describe_members<T>::value, "Describe this type, so that it can be read");
        using Members = detail::SavedMembers<T>;
        const SaveReader::Deeper deeper(in);
        bool anyKnown = boost::mp11::mp_empty<Members>::value;
        for (std::size_t left = in.Map(); left > 0; --left) {
            const std::string_view name = in.Text();
            bool known = false;
            boost::mp11::mp_for_each<Members>([&](auto d) {
                if (known || name != d.name) return;
                known = anyKnown = true;
                detail::ReadWithin(name, [&] { ReadSaved(in, value.*d.pointer); });
            });
            if (!known) in.Skip();
        }
        if (!anyKnown) throw SaveError("it has none of the expected members");
    }
}

template <class First, class... Rest>
requires(sizeof...(Rest) > 0 || !std::is_same_v<First, SaveList>) SaveList::SaveList(const First& first,
                                                                                     const Rest&... rest) {
    Add(first);
    (Add(rest), ...);
}

template <class T>
void SaveList::Add(const T& value) {
    SaveWriter out{std::move(bytes), std::move(texts)};
    if (count == 0) out.bytes.reserve(64);  // enough for most; thousands are made within one frame
    WriteSaved(out, value);
    bytes = std::move(out.bytes);
    texts = std::move(out.texts);
    ++count;
}

template <class... T>
void SaveList::Read(T&... members) const {
    if (count > sizeof...(T) || (count == 0 && sizeof...(T) > 0))
        throw SaveError("expected " + std::to_string(sizeof...(T)) + " values, not " + std::to_string(count));
    std::tuple<T...> read{members...};
    const std::vector<std::uint8_t> whole = texts.places.empty() ? std::vector<std::uint8_t>() : Whole();
    SaveReader in(texts.places.empty() ? bytes : whole);
    std::size_t index = 0;
    const auto next = [&](auto& one) {
        if (index < count) detail::ReadWithin(std::to_string(index), [&] { ReadSaved(in, one); });
        ++index;
    };
    std::apply([&](T&... one) { (next(one), ...); }, read);
    std::tie(members...) = std::move(read);
}

template <class T>
T SaveList::Get(std::size_t index) const {
    if (index >= count) throw SaveError("there is no value " + std::to_string(index));
    const std::vector<std::uint8_t> whole = texts.places.empty() ? std::vector<std::uint8_t>() : Whole();
    SaveReader in(texts.places.empty() ? bytes : whole);
    for (std::size_t i = 0; i < index; ++i) in.Skip();
    T value{};
    detail::ReadWithin(std::to_string(index), [&] { ReadSaved(in, value); });
    return value;
}

template <class T>
std::vector<std::uint8_t> ToBytes(const T& value) {
    SaveWriter out;
    WriteSaved(out, value);
    return out.texts.places.empty() ? std::move(out.bytes) : out.texts.PutInto(out.bytes);
}

template <class T>
void FromBytes(std::span<const std::uint8_t> bytes, T& value) {
    SaveReader in(bytes);
    T read = value;
    ReadSaved(in, read);
    if (!in.Rest().empty()) throw SaveError("something follows behind the value");
    value = std::move(read);
}

template <class T>
void WriteSaveFile(const std::filesystem::path& file, const T& value) {
    detail::WriteSaveBytes(file, ToBytes(value));
}

template <class T>
void ReadSaveFile(const std::filesystem::path& file, T& value) {
    const std::vector<std::uint8_t> content = detail::ReadSaveBytes(file);
    try {
        FromBytes(content, value);
    } catch (const SaveError& e) {
        detail::ThrowUnreadable(file, e);
    }
}

}  // namespace engine
