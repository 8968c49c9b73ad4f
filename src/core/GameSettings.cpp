#include "core/GameSettings.h"

#include "engine/data/describe.h"

namespace core {
namespace {
constexpr std::uint32_t isAdministrator = 0x5CA1E57, isNone = 0x0DDCA125;
}

REGISTER_ASSET(GameSettings)

bool GameSettings::IsAdmin() const { return isAdmin && _asafe == isAdministrator; }

void GameSettings::SetIsAdmin(bool value) {
    isAdmin = value;
    _asafe = value ? isAdministrator : isNone;
}

}  // namespace core
