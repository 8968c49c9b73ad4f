#pragma once

#include <string_view>

namespace engine {

/// Images of sources that are known by a name that begins so are painted again: their words or colours have changed.
void RepaintImages(std::string_view prefix);

}  // namespace engine
