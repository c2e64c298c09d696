#pragma once

#include <cstdint>
#include <string>

// The way from a battle's result back into the game. After a story that is where the player chose it, or the character
// or the item that had sent them there.
namespace StoryReturn {

std::string PageOf(int32_t storyId); // that shows stories of its kind
void GoBack(int32_t storyId);

// From the result to any page of the game.
void LeaveTo(const std::string& pageName);
// The way back of a page that opens after a result, oldest first. After a restart in the battle there is none yet, and
// the way by which runes were changed doesn't count.
void RepairHistory(const std::string& pageName);
// For whoever leads on from the result by themselves: a step back from the next page must not lead into the battle that
// is over, nor to the team that was chosen for it.
void ForgetBattle();

} // namespace StoryReturn
