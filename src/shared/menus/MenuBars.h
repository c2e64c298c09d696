#pragma once

// The bars that stand around the pages: header and control menu. Pages hide them for a while to have the whole screen.
void ShowMenuBars(bool isShown, bool isAnimated = false);
