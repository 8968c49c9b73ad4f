#include "decor/sign/OfficeSignCustomizeController.h"

#include "engine/data/describe.h"

namespace decor {
REGISTER_COMPONENT(OfficeSignCustomizeController)
}
