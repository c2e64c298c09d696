#pragma once

#include "tools/packer/TextKind.h"

// Adds the scripts, lines and voices of all stories.
void ListStories(TextAssets& assets);
