#pragma once

struct TextAssets;

// Adds all clips and controllers, and which clips each character has in battles.
void ListMotions(TextAssets& assets);
