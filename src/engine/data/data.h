#pragma once
// From files to objects. Scenes.h says how an object is written, Asset.h how shared data is, Template.h how patterns
// are; describe.h makes a class known to all of them.

#include "engine/data/Asset.h"
#include "engine/data/DataReader.h"
#include "engine/data/Scenes.h"
#include "engine/data/Template.h"
#include "engine/data/Type.h"
