#pragma once

#include <string_view>

namespace core {

class SaveableObject;

/// What a loaded game makes its objects from: every template in data/templates whose root is a SaveableObject, by the
/// template's id. There is nothing to list or to set up.
struct PrefabDatabase {
    static const SaveableObject* GetPrefabWithID(std::string_view id);  // null when there is none
};

}  // namespace core
