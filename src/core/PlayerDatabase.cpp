/*
 * Asks the ScriptableSaver afresh at each call; null while there is no saver.
 */
#include "core/PlayerDatabase.h"

#include "core/ScriptableSaver.h"

namespace core {

PlayerDatabase* PlayerDatabase::Instance() {
    ScriptableSaver* saver = ScriptableSaver::Instance();
    return saver ? saver->playerDatabase.get() : nullptr;
}

}  // namespace core
