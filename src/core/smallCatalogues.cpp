// Registers the catalogues that are nothing but data.

#include "core/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/BasePaintSlotScriptableObject.h"
#include "core/MusicDataScriptableObject.h"
#include "core/NewsDataScriptableObject.h"
#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(PaintSlotScriptableObject)
REGISTER_ASSET(BasePaintSlotScriptableObject)
REGISTER_ASSET(BaseOnlineOrderAllDataScriptableObject)
REGISTER_ASSET(MusicDataScriptableObject)
REGISTER_ASSET(NewsDataScriptableObject)

}  // namespace core
