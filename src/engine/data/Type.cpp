#include "engine/data/Type.h"

#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <deque>
#include <typeindex>

namespace engine {
namespace {

// Filled while the program's static objects are made, so it has to be made by the first who asks.
struct Registry {
    std::deque<Type> types;
    std::unordered_map<std::type_index, const Type*> byClass;
    std::unordered_map<std::string, std::vector<const Type*>> byName;  // short and full
};
Registry& Known() {
    static Registry& registry = *new Registry;
    return registry;
}

template <class T>
const T* FindByName(const std::vector<T>& all, std::string_view name) {
    for (const T& one : all)
        if (one.name == name) return &one;
    return nullptr;
}

}  // namespace

const Field* Type::FindField(std::string_view fieldName) const { return FindByName(fields, fieldName); }
const Operation* Type::FindOperation(std::string_view operationName) const {
    return FindByName(operations, operationName);
}

const Type& Types::Add(const std::type_info& cls, Type type) {
    Registry& known = Known();
    known.types.push_back(std::move(type));
    const Type& added = known.types.back();
    known.byClass[cls] = &added;
    known.byName[added.fullName].push_back(&added);
    if (added.name != added.fullName) known.byName[added.name].push_back(&added);
    return added;
}

const Type* Types::Find(std::string_view name, bool* ambiguous) {
    const auto found = Known().byName.find(std::string(name));
    const bool shared = found != Known().byName.end() && found->second.size() > 1;
    if (ambiguous) *ambiguous = shared;
    return found == Known().byName.end() || shared ? nullptr : found->second.front();
}

const Type* Types::Of(const Referable& object) {
    const auto found = Known().byClass.find(typeid(object));
    return found == Known().byClass.end() ? nullptr : found->second;
}

std::vector<const Type*> Types::All() {
    std::vector<const Type*> all;
    for (const Type& type : Known().types) all.push_back(&type);
    return all;
}

// Arguments

double detail::ArgumentNumber(const Argument& argument) {
    if (const auto* whole = std::get_if<std::int64_t>(&argument)) return static_cast<double>(*whole);
    if (const auto* number = std::get_if<double>(&argument)) return *number;
    if (const auto* yes = std::get_if<bool>(&argument)) return *yes;
    if (const auto* text = std::get_if<std::string>(&argument)) {
        const Json value = Json::parse(*text, nullptr, false);
        if (value.is_number()) return value.get<double>();
        throw std::invalid_argument("'" + *text + "' is not a number");
    }
    throw std::invalid_argument("expected a number");
}

bool detail::ArgumentBool(const Argument& argument) {
    if (const auto* text = std::get_if<std::string>(&argument)) {
        if (*text == "true") return true;
        if (*text == "false") return false;
    }
    return ArgumentNumber(argument) != 0;
}

std::string detail::ArgumentText(const Argument& argument) {
    if (const auto* text = std::get_if<std::string>(&argument)) return *text;
    if (const auto* yes = std::get_if<bool>(&argument)) return *yes ? "true" : "false";
    if (const auto* whole = std::get_if<std::int64_t>(&argument)) return std::to_string(*whole);
    if (const auto* number = std::get_if<double>(&argument)) return Json(*number).dump();
    throw std::invalid_argument("expected a text");
}

// Values

bool JsonView::IsNull() const { return json.is_null(); }
bool JsonView::IsList() const { return json.is_array(); }
bool JsonView::IsMap() const { return json.is_object(); }
std::size_t JsonView::Size() const { return json.size(); }
const Json& JsonView::operator[](std::size_t index) const { return json[index]; }
const std::string* JsonView::Text() const { return json.get_ptr<const std::string*>(); }
std::optional<bool> JsonView::Truth() const {
    return json.is_boolean() ? std::optional(json.get<bool>()) : std::nullopt;
}
std::optional<double> JsonView::Number() const {
    return json.is_number() ? std::optional(json.get<double>()) : std::nullopt;
}
std::optional<std::int64_t> JsonView::Whole() const {
    if (!json.is_number_integer()) return {};
    // Nothing in the data is that large, so it is enough that it stays too large for every field.
    if (json.is_number_unsigned() && !std::in_range<std::int64_t>(json.get<std::uint64_t>())) return INT64_MAX;
    return json.get<std::int64_t>();
}
void JsonView::ForEach(const std::function<void(const std::string&, const Json&)>& call) const {
    for (const auto& [key, item] : json.items()) call(key, item);
}
void JsonView::WithKey(const std::string& key, const std::function<void(const Json&)>& call) {
    call(Json::accept(key) ? Json::parse(key) : Json(key));
}

namespace {

template <class V>
void ReadVector(const Json& value, V& out, DataReader& reader) {
    constexpr int size = V::length();
    V read = out;
    if (!value.is_array() || value.size() != size)
        return reader.Problem("expected " + std::to_string(size) + " numbers in [ ]");
    for (int i = 0; i < size; ++i) ReadData(value[static_cast<std::size_t>(i)], read[i], reader);
    out = read;
}

}  // namespace

void ReadData(const Json& value, Json& out, DataReader&) { out = value; }
void ReadData(const Json& value, Vec2& out, DataReader& reader) { ReadVector(value, out, reader); }
void ReadData(const Json& value, Vec3& out, DataReader& reader) {
    if (value.is_number()) out = Vec3(value.get<float>());
    else ReadVector(value, out, reader);
}
void ReadData(const Json& value, Vec4& out, DataReader& reader) { ReadVector(value, out, reader); }
void ReadData(const Json& value, Int2& out, DataReader& reader) { ReadVector(value, out, reader); }

void ReadData(const Json& value, Quat& out, DataReader& reader) {
    if (value.is_array() && value.size() == 4) {
        Vec4 q{0, 0, 0, 1};
        ReadVector(value, q, reader);
        out = glm::normalize(Quat(q.w, q.x, q.y, q.z));
    } else {
        Vec3 degrees{0};
        ReadVector(value, degrees, reader);
        out = FromEuler(degrees);
    }
}

void ReadData(const Json& value, Color& out, DataReader& reader) {
    if (value.is_string() && Color::Parse(value.get_ref<const std::string&>(), out)) return;
    reader.Problem("expected a colour such as \"#F0604F\"");
}

void ReadData(const Json& value, Money& out, DataReader& reader) {
    if (value.is_number() && std::abs(value.get<double>()) < 1e14) out = Money(value.get<double>());
    else reader.Problem("expected a sum of money in dollars, such as 12.5");
}

}  // namespace engine
