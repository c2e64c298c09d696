#include "core/objects/DebugManager.h"

#include "core/objects/Print.h"
