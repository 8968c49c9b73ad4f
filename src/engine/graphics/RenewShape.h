#pragma once

#include <string_view>

namespace engine {

/// What a source of Shapes builds under this name has changed: it is built again, also for the models that show it
/// already.
void RenewShape(std::string_view name);

}  // namespace engine
