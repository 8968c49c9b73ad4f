#pragma once

#include "engine/object/Event.h"

#include <nlohmann/json_fwd.hpp>

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

namespace engine {

using Json = nlohmann::ordered_json;  // keeps the order in which a file was written
class DataReader;

/// From the objects of a copied tree to their copies.
using CopyMap = std::unordered_map<const Referable*, Referable*>;

/// A member that data files may set and that copies take over. Events are fields too: data attaches calls to them.
struct Field {
    std::string name;
    void (*read)(Referable& owner, const Json& value, DataReader& reader);
    void (*copy)(const Referable& from, Referable& to, const CopyMap& copies);
};

/// A method that events and the console may call by name.
struct Operation {
    std::string name;
    std::size_t parameters;
    /// Throws std::invalid_argument when an argument can't be turned into what the method takes.
    void (*call)(Referable& owner, std::span<const Argument> arguments);
};

/// What is known of a registered component or asset class.
struct Type {
    std::string name;      // "Wanderer"; data may write this while no other type has the same
    std::string fullName;  // "world::Wanderer"
    int order = 0;         // types with a lower one wake first
    bool isComponent = false;
    std::unique_ptr<Referable> (*make)() = nullptr;
    bool (*matches)(const Referable&) = nullptr;  // is of this class or one derived from it
    std::vector<Field> fields;
    std::vector<Operation> operations;

    const Field* FindField(std::string_view fieldName) const;
    const Operation* FindOperation(std::string_view operationName) const;
};

/// All registered classes.
class Types {
public:
    static const Type& Add(const std::type_info& cls, Type type);
    /// By short or full name. Null when there is none, or when a short name is shared: `ambiguous` tells which.
    static const Type* Find(std::string_view name, bool* ambiguous = nullptr);
    static const Type* Of(const Referable& object);
    static std::vector<const Type*> All();
};

}  // namespace engine
