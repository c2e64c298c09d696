#pragma once

#include "engine/base/Hold.h"
#include "shared/menus/HeaderTopics.h"

// The bars that stand around the pages: header and control menu. Pages hide them for a while to have the whole screen.
void ShowMenuBars(bool isShown, bool isAnimated = false);

// Hides them as long as the hold lasts. Where somebody else has hidden them already, only that one brings them back.
engine::Hold HideMenuBars(bool isAnimated = false);

// The header alone, where there is one. The back button follows with the next change of pages.
void VisibleHeader(bool is_visible, bool is_anime);
void VisibleBackButton(bool is_visible);
// What its buttons tell of the page.
void SetHeaderHelp(HeaderHelp help, HeaderSubTutorial explanation);
