#pragma once

#include "engine/base/Ref.h"
#include "engine/tasks/Task.h"

class TweenGroup;

// Plays it from its start, and is over with it; at once where there is none.
engine::Task<> PlayToEnd(engine::Ref<TweenGroup> motion);
