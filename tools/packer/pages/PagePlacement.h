#pragma once

#include "PageObject.h"

// Turns what the lines say of places, with the rows, columns and grids around them, into rectangles that keep their
// shares when the parent's size changes.
void PlaceObjects(PageObject& root);
