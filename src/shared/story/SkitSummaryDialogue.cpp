#include "shared/story/SkitSummaryDialogue.h"
