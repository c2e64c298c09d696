#pragma once

struct TextAssets;

// Adds the scenes of all stages, and the squares on which characters' shadows fall.
void ListStages(TextAssets& assets);
