#pragma once

#include <string>

#include "engine/tasks/Task.h"

// Templates of effects that a script names: fetched while it is read, awaited when they show. Without a name nothing
// happens, and nobody waits for one that can't be had.
void LoadEffectAhead(const std::string& name);
engine::Task<> WaitForEffect(std::string name);
