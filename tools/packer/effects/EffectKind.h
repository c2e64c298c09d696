#pragma once

struct TextAssets;

// Adds the templates of all effects, content/effects/*.effects.txt, for the effect manager.
void ListEffects(TextAssets& assets);
