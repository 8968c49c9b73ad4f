/*
 * Registers the asset types for race tracks and their catalogue.
 */
#include "core/catalogue/TrackDataSO.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(TrackDataSO)
REGISTER_ASSET(BaseTrackDataSO)

}  // namespace core
