#include "pages/story/StorySummaryDialogue.h"
