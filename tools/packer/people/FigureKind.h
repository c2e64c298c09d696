#pragma once

struct TextAssets;

// Adds the 3D models of all people, and how their faces look in stories.
void ListFigures(TextAssets& assets);
