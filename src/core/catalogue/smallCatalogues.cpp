// Registers the catalogues that are nothing but data.

#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/BasePaintSlotScriptableObject.h"
#include "core/catalogue/MusicDataScriptableObject.h"
#include "core/catalogue/NewsDataScriptableObject.h"
#include "core/catalogue/ProductData.h"
#include "engine/data/describe.h"

namespace core {

// Standing in a source file, each of these is compiled once, however many files include the
// headers. A new catalogue without code of its own can get its line here.
REGISTER_ASSET(PaintSlotScriptableObject)
REGISTER_ASSET(BasePaintSlotScriptableObject)
REGISTER_ASSET(BaseOnlineOrderAllDataScriptableObject)
REGISTER_ASSET(MusicDataScriptableObject)
REGISTER_ASSET(NewsDataScriptableObject)

}  // namespace core
