#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Tokens and passwords by name: in the desktop's keyring, or, where there is none, in a file that only the user can
/// read. They never go into the log, the settings or a save.
class Secrets {
public:
    static bool Has(std::string_view name) { return !Get(name).empty(); }
    static std::string Get(std::string_view name);  // empty when there is none
    /// False, with a line in the log, when it could not be stored.
    static bool Set(std::string_view name, std::string_view secret);
    static void Remove(std::string_view name);
};

}  // namespace engine
