/*
 * Registers the seat at the slot machine as a component.
 */
#include "casino/SlotMachineIntreact.h"

#include "engine/data/describe.h"

namespace casino {
REGISTER_COMPONENT(SlotMachineIntreact)
}
