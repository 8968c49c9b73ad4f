#pragma once
// What the game keeps for the player between runs.
//
//   UserFiles.h   the player's folder, a temporary one, and writing files that survive a kill at any moment
//   KeyValues.h   single numbers and texts by name: settings, the last save
//   SaveList.h    what components hand over to be saved, and whole files of it
//   SharedText.h  long texts, such as pictures, that saves refer to instead of copying them
//   Background.h  slow work beside the game, such as writing a save
//
// Reading whole files is in base/files.h.

#include "engine/base/files.h"
#include "engine/storage/Background.h"
#include "engine/storage/KeyValues.h"
#include "engine/storage/SaveList.h"
#include "engine/storage/UserFiles.h"
