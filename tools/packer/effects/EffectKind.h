#pragma once

struct TextAssets;

// Adds the templates of all effects, content/effects/*.effects.txt, for the effect manager.
void ListEffects(TextAssets& assets);
// In place of the sounds that effects ask for: for who only looks at them.
void ListSilence(TextAssets& assets);
