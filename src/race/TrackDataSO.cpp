#include "race/TrackDataSO.h"

#include "engine/data/describe.h"

namespace race {

REGISTER_ASSET(TrackDataSO)
REGISTER_ASSET(BaseTrackDataSO)

}  // namespace race
