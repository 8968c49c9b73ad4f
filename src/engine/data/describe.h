#pragma once
// Registers classes. Include it in the .cpp of a component or asset, never in a header, or building gets slow.
//
//     REGISTER_COMPONENT(Wanderer)           components wake in the order of the tree
//     REGISTER_COMPONENT(InputManager, -50)  all of this type wake before every type with a higher number
//     REGISTER_ASSET(CarDataSO)
//
// A type of your own becomes readable from data by BOOST_DESCRIBE_STRUCT or BOOST_DESCRIBE_ENUM, or by a function
// `void ReadData(const Json&, MyType&, DataReader&)` in the namespace of MyType; its .cpp includes <nlohmann/json.hpp>.

#include "engine/base/Money.h"
#include "engine/data/Asset.h"
#include "engine/data/DataReader.h"
#include "engine/object/Component.h"
#include "engine/object/Layers.h"
#include "engine/time/Routine.h"

#include <boost/core/demangle.hpp>
#include <boost/describe.hpp>
#include <boost/mp11/algorithm.hpp>

#include <array>
#include <cmath>
#include <functional>
#include <limits>
#include <map>
#include <optional>

namespace engine {

class Transform;

namespace detail {

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
    using Target = T;
};
template <class T>
struct IsEvent : std::false_type {};
template <class... A>
struct IsEvent<Event<A...>> : std::true_type {};
template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsArray : std::false_type {};
template <class T, std::size_t N>
struct IsArray<std::array<T, N>> : std::true_type {};
template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};
template <class T>
struct IsMap : std::false_type {};
template <class K, class V>
struct IsMap<std::map<K, V>> : std::true_type {};
template <class K, class V>
struct IsMap<std::unordered_map<K, V>> : std::true_type {};

template <class T>
bool Fits(const Referable& r) {
    return dynamic_cast<const T*>(&r) != nullptr;
}

template <class E>
bool IsEnumValue(std::int64_t number) {
    bool found = false;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
        [&](auto d) { found |= static_cast<std::int64_t>(d.value) == number; });
    return found;
}

template <class E>
std::string AllEnumNames() {
    std::string all;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
        [&](auto d) { all += (all.empty() ? "" : ", ") + std::string(d.name); });
    return all;
}

using boost::describe::mod_any_access;
using boost::describe::mod_function;
using boost::describe::mod_inherited;

template <class T>
using DataMembers = boost::describe::describe_members<T, mod_any_access | mod_inherited>;
template <class T>
using Functions = boost::describe::describe_members<T, mod_any_access | mod_inherited | mod_function>;

}  // namespace detail

void ReadData(const Json& value, Json& out, DataReader& reader);  // as it is, for someone who knows more
void ReadData(const Json& value, Vec2& out, DataReader& reader);
void ReadData(const Json& value, Vec3& out, DataReader& reader);  // one number: the same for all three
void ReadData(const Json& value, Vec4& out, DataReader& reader);
void ReadData(const Json& value, Int2& out, DataReader& reader);
void ReadData(const Json& value, Quat& out, DataReader& reader);  // three Euler angles, or x, y, z, w
void ReadData(const Json& value, Color& out, DataReader& reader);
void ReadData(const Json& value, Money& out, DataReader& reader);  // dollars
void ReadData(const Json& value, LayerIndex& out, DataReader& reader);
void ReadData(const Json& value, LayerMask& out, DataReader& reader);

/// What a JSON value holds, asked out of line: components shall build without the JSON library.
struct JsonView {
    const Json& json;

    bool IsNull() const;
    bool IsList() const;
    bool IsMap() const;
    std::size_t Size() const;
    const Json& operator[](std::size_t index) const;
    const std::string* Text() const;  // null when it is none; the same for the others
    std::optional<bool> Truth() const;
    std::optional<double> Number() const;
    std::optional<std::int64_t> Whole() const;
    void ForEach(const std::function<void(const std::string& key, const Json& item)>& call) const;
    /// A key of a map as a value of its own: "3" is a number there.
    static void WithKey(const std::string& key, const std::function<void(const Json& key)>& call);
};

/// Turns a value of a data file into a member. What doesn't fit is noted and leaves the member as it was.
template <class T>
void ReadData(const Json& json, T& out, DataReader& reader) {
    const JsonView value{json};
    if constexpr (std::is_same_v<T, bool>) {
        if (const auto truth = value.Truth()) out = *truth;
        else reader.Problem("expected true or false");
    } else if constexpr (std::is_enum_v<T>) {
        if constexpr (boost::describe::has_describe_enumerators<T>::value) {
            if (const auto whole = value.Whole(); whole && detail::IsEnumValue<T>(*whole)) {
                out = static_cast<T>(*whole);
            } else if (value.IsList()) {  // flags
                std::int64_t all = 0;
                for (std::size_t i = 0; i < value.Size(); ++i) {
                    T flag{};
                    ReadData(value[i], flag, reader);
                    all |= static_cast<std::int64_t>(flag);
                }
                out = static_cast<T>(all);
            } else if (!value.Text() || !boost::describe::enum_from_string(value.Text()->c_str(), out)) {
                reader.Problem("expected one of " + detail::AllEnumNames<T>());
            }
        } else if (const auto whole = value.Whole()) out = static_cast<T>(*whole);
        else reader.Problem("expected a whole number");
    } else if constexpr (std::is_integral_v<T>) {
        const auto whole = value.Whole();
        if (!whole) reader.Problem("expected a whole number");
        else if (!std::in_range<T>(*whole)) reader.Problem("this number is too large or too small");
        else out = static_cast<T>(*whole);
    } else if constexpr (std::is_floating_point_v<T>) {
        if (const auto number = value.Number()) out = static_cast<T>(*number);
        else reader.Problem("expected a number");
    } else if constexpr (std::is_same_v<T, std::string>) {
        if (value.Text()) out = *value.Text();
        else reader.Problem("expected a text");
    } else if constexpr (detail::IsRef<T>::value) {
        using Target = typename detail::IsRef<T>::Target;
        if (value.IsNull()) return void(out = nullptr);
        if (!value.Text()) return reader.Problem("expected the path of an object or the id of an asset");
        const std::string& text = *value.Text();
        if (text.empty()) return void(out = nullptr);
        if constexpr (std::is_base_of_v<Asset, Target>)
            out = dynamic_cast<Target*>(reader.FindAsset(text, &detail::Fits<Target>));
        else if constexpr (std::is_same_v<Target, SceneObject>) out = reader.FindObject(text);
        else out = dynamic_cast<Target*>(reader.FindReference(text, &detail::Fits<Target>));
    } else if constexpr (detail::IsEvent<T>::value) {
        reader.ReadBindings(json, out);
    } else if constexpr (detail::IsVector<T>::value) {
        if (!value.IsList()) return reader.Problem("expected a list");
        T all;
        for (std::size_t i = 0; i < value.Size(); ++i) {
            const DataReader::Inside inside(reader, std::to_string(i));
            typename T::value_type one{};
            ReadData(value[i], one, reader);
            all.push_back(std::move(one));
        }
        out = std::move(all);
    } else if constexpr (detail::IsArray<T>::value) {
        if (!value.IsList() || value.Size() != out.size())
            return reader.Problem("expected a list of " + std::to_string(out.size()));
        for (std::size_t i = 0; i < out.size(); ++i) {
            const DataReader::Inside inside(reader, std::to_string(i));
            ReadData(value[i], out[i], reader);
        }
    } else if constexpr (detail::IsOptional<T>::value) {
        if (value.IsNull()) return out.reset();
        typename T::value_type one{};
        ReadData(json, one, reader);
        out = std::move(one);
    } else if constexpr (detail::IsMap<T>::value) {
        if (!value.IsMap()) return reader.Problem("expected keys with values");
        T all;
        value.ForEach([&](const std::string& key, const Json& item) {
            const DataReader::Inside inside(reader, key);
            typename T::key_type k{};
            if constexpr (std::is_same_v<typename T::key_type, std::string>) k = key;
            else JsonView::WithKey(key, [&](const Json& asValue) { ReadData(asValue, k, reader); });
            ReadData(item, all[k], reader);
        });
        out = std::move(all);
    } else if constexpr (boost::describe::has_describe_members<T>::value) {
        if (!value.IsMap()) return reader.Problem("expected fields in { }");
        value.ForEach([&](const std::string& key, const Json& item) {
            const DataReader::Inside inside(reader, key);
            bool known = false;
            boost::mp11::mp_for_each<detail::DataMembers<T>>([&](auto d) {
                if (known || key != d.name) return;
                known = true;
                ReadData(item, out.*d.pointer, reader);
            });
            if (!known) reader.Problem("there is no field of this name");
        });
    } else {
        static_assert(sizeof(T) == 0, "Describe this type, or write a ReadData for it");
    }
}

/// Points references inside a copied value at the copies.
template <class T>
void PointToCopies(T& value, const CopyMap& copies) {
    if constexpr (detail::IsRef<T>::value) {
        using Target = typename detail::IsRef<T>::Target;
        Target* target = value.Get();
        if (!target) return;
        const auto found = copies.find(dynamic_cast<const Referable*>(target));
        if (found != copies.end()) value = dynamic_cast<Target*>(found->second);
    } else if constexpr (detail::IsEvent<T>::value) {
        for (Binding& binding : value.bindings) {
            PointToCopies(binding.target, copies);
            for (Argument& argument : binding.arguments)
                if (auto* reference = std::get_if<Ref<Referable>>(&argument)) PointToCopies(*reference, copies);
        }
    } else if constexpr (detail::IsVector<T>::value || detail::IsArray<T>::value) {
        if constexpr (!std::is_arithmetic_v<typename T::value_type>)
            for (auto& one : value) PointToCopies(one, copies);
    } else if constexpr (detail::IsOptional<T>::value) {
        if (value) PointToCopies(*value, copies);
    } else if constexpr (detail::IsMap<T>::value) {
        for (auto& [key, one] : value) PointToCopies(one, copies);
    } else if constexpr (std::is_class_v<T> && boost::describe::has_describe_members<T>::value) {
        boost::mp11::mp_for_each<detail::DataMembers<T>>([&](auto d) { PointToCopies(value.*d.pointer, copies); });
    }
}

namespace detail {

double ArgumentNumber(const Argument& argument);  // throws std::invalid_argument
bool ArgumentBool(const Argument& argument);
std::string ArgumentText(const Argument& argument);

template <class P>
P FromArgument(const Argument& argument) {
    if constexpr (std::is_same_v<P, Argument>) return argument;
    else if constexpr (std::is_same_v<P, bool>) return ArgumentBool(argument);
    else if constexpr (std::is_enum_v<P>) {
        if constexpr (boost::describe::has_describe_enumerators<P>::value)
            if (const auto* text = std::get_if<std::string>(&argument)) {
                P value{};
                if (boost::describe::enum_from_string(text->c_str(), value)) return value;
            }
        return static_cast<P>(static_cast<std::int64_t>(ArgumentNumber(argument)));
    } else if constexpr (std::is_integral_v<P>) {
        const double number = ArgumentNumber(argument);
        if (number != std::trunc(number) || number < static_cast<double>(std::numeric_limits<P>::min()) ||
            number > static_cast<double>(std::numeric_limits<P>::max()))
            throw std::invalid_argument("expected a whole number");
        return static_cast<P>(number);
    } else if constexpr (std::is_floating_point_v<P>) return static_cast<P>(ArgumentNumber(argument));
    else if constexpr (std::is_constructible_v<P, std::string> && !std::is_pointer_v<P>)
        return P(ArgumentText(argument));
    else if constexpr (IsRef<P>::value || std::is_pointer_v<P>) {
        const auto* reference = std::get_if<Ref<Referable>>(&argument);
        if (!reference) return nullptr;
        if constexpr (IsRef<P>::value) return P(dynamic_cast<typename IsRef<P>::Target*>(reference->Get()));
        else return dynamic_cast<P>(reference->Get());
    } else {
        throw std::invalid_argument("this operation can't be called by name");
    }
}

template <class T, class R, class... P, std::size_t... I>
void CallMethod(T& target, R (T::*method)(P...), std::span<const Argument> a, std::index_sequence<I...>) {
    if constexpr (std::is_same_v<R, Routine>)
        target.StartRoutine((target.*method)(FromArgument<std::decay_t<P>>(a[I])...));
    else (target.*method)(FromArgument<std::decay_t<P>>(a[I])...);
}

template <class M>
struct Method;
template <class R, class C, class... P>
struct Method<R (C::*)(P...)> {
    using Class = C;
    using Plain = R (C::*)(P...);
    static constexpr std::size_t parameters = sizeof...(P);
};
template <class R, class C, class... P>
struct Method<R (C::*)(P...) const> : Method<R (C::*)(P...)> {};

template <class D>
void CallOperation(Referable& owner, std::span<const Argument> arguments) {
    using M = Method<std::remove_cv_t<decltype(D::pointer)>>;
    if (arguments.size() < M::parameters) throw std::invalid_argument("too few arguments");
    CallMethod(dynamic_cast<typename M::Class&>(owner), (typename M::Plain)(D::pointer), arguments,
               std::make_index_sequence<M::parameters>());
}

template <class T, class D>
void ReadField(Referable& owner, const Json& value, DataReader& reader) {
    ReadData(value, static_cast<T&>(owner).*D::pointer, reader);
}

template <class T, class D>
void CopyField(const Referable& from, Referable& to, const CopyMap& copies) {
    auto& value = static_cast<T&>(to).*D::pointer;
    value = static_cast<const T&>(from).*D::pointer;
    PointToCopies(value, copies);
}

template <class T>
const Type& Register(int order) {
    Type type;
    type.fullName = boost::core::demangle(typeid(T).name());
    type.name = type.fullName.substr(type.fullName.rfind(':') + 1);
    type.order = order;
    type.isComponent = std::is_base_of_v<Component, T>;
    if constexpr (std::is_default_constructible_v<T>)
        type.make = []() -> std::unique_ptr<Referable> { return std::make_unique<T>(); };
    type.matches = &Fits<T>;
    boost::mp11::mp_for_each<DataMembers<T>>([&](auto d) {
        type.fields.push_back({d.name, &ReadField<T, decltype(d)>, &CopyField<T, decltype(d)>});
    });
    boost::mp11::mp_for_each<Functions<T>>([&](auto d) {
        using D = decltype(d);
        type.operations.push_back(
            {d.name, Method<std::remove_cv_t<decltype(D::pointer)>>::parameters, &CallOperation<D>});
    });
    return Types::Add(typeid(T), std::move(type));
}

}  // namespace detail
}  // namespace engine

#define ENGINE_JOIN2(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)
#define ENGINE_REGISTER(T, ...)                                                          \
    [[maybe_unused]] static const ::engine::Type& ENGINE_JOIN(registered, __COUNTER__) = \
        ::engine::detail::Register<T>(__VA_ARGS__ + 0);
// Scenes and saved games name components without their namespace. So two of one name don't link: the function would
// exist twice.
#define REGISTER_COMPONENT(T, ...)                                    \
    extern "C" void ENGINE_JOIN(OnlyOneComponentMayBeCalled_, T)() {} \
    ENGINE_REGISTER(T, __VA_ARGS__)
#define REGISTER_ASSET(T) ENGINE_REGISTER(T)
