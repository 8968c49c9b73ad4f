#pragma once
// What all catalogues have in common.

#include "engine/data/Asset.h"

#include <vector>

namespace core {

/// A catalogue that lists no entries in its file holds everything in the folder that bears its name, in order.
template <class T>
void FillFromFolder(std::vector<engine::Ref<T>>& entries, const engine::Asset& catalogue) {
    if (!entries.empty()) return;
    for (T* entry : engine::Assets::All<T>(catalogue.Id())) entries.push_back(entry);
}

/// The first entry that fits. When there is none the first of all, so that a game goes on whatever its save asks for;
/// null when the catalogue is empty.
template <class T, class Fits>
T* FindOrFirst(const std::vector<engine::Ref<T>>& entries, Fits fits) {
    for (const engine::Ref<T>& entry : entries)
        if (entry && fits(*entry)) return entry;
    return entries.empty() ? nullptr : entries.front().Get();
}

}  // namespace core
