#pragma once

#include "engine/base/Ref.h"
#include "engine/math/Color.h"
#include "engine/tasks/Task.h"

namespace engine {
class Graphic;
}

// What covers the screen appears in that colour, or vanishes: it takes the colour at once, and its opacity by and by.
engine::Task<> FadeCover(engine::Ref<engine::Graphic> cover, engine::Color color, float seconds);
// It vanishes in the colour that it has.
engine::Task<> FadeCoverAway(engine::Ref<engine::Graphic> cover, float seconds);
