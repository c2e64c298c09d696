#pragma once

#include "engine/base/Tracked.h"

// Pages whose buttons do nothing while the player drags the room.
struct IRestsWhileDragging : engine::Polymorphic {};
