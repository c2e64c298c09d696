#pragma once

#include "data/tables/TutorialTables.h"
#include "servers/SocialTurn.h"

namespace servers {

// The player has done what this kind of step waits for: moves on to the next one. Nothing happens when the tutorial
// under way waits for something else, so that whoever may end a step just calls it.
void LeaveTutorialStep(SocialTurn& turn, TutorialNextProtoType kind);
// Whoever stopped at a step that has been taken out since goes on from the last one before it.
void ResumeTutorial(SocialTurn& turn);
// Whether the player still comes to the step that fetches the whole game. Until then the prologue's own data is enough.
bool IsBeforeDownload(SocialTurn& turn);

bool IsPartOpen(const SocialTurn& turn, TutorialType part);
// The last story of the first chapter: from then on each member of a team has two assist cards, and the office one more
// slot.
inline constexpr int32_t storyThatExpands = 100010106;
// Opens the parts of the game that the player has earned by now, and what grows with them. Runs after each request.
void OpenParts(SocialTurn& turn);

} // namespace servers
