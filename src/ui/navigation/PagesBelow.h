#pragma once

#include "engine/base/Hold.h"

class PageBase;
class PageContextBase;

// Hides the pages below that one as long as the hold lasts: for what fills the screen and isn't opaque.
engine::Hold HidePagesBelow(const PageBase& page);

// What opens now leads back to the page in front, even where that is a dialog that the history doesn't know. For what
// can be opened from anywhere.
void LeadBackToFront(PageContextBase& context);
