#pragma once
// Scene objects and what hangs on them. Start with Component.h: it lists the hooks.

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/object/World.h"
