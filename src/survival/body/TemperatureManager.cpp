/*
 * Only registers the component; its behaviour stands in the header.
 */
#include "survival/body/TemperatureManager.h"

#include "engine/data/describe.h"

namespace survival {

REGISTER_COMPONENT(TemperatureManager)

}  // namespace survival
