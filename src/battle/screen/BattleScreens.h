#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Hold.h"

class CoopRoomPage;

// How a battle moves between the pages of the game. Where there are no pages its own is there at once and shows
// nothing. NetworkScreens shows the messages.
namespace BattleScreens {

void FadeOut();
void ChangeToTopPage(); // "InGameTop"
void ChangeToHome();
void ChangeToResult(); // unless it is open
bool IsResultOpen();

CoopRoomPage* FindQuestMultiRoom(); // null while it is not open
// Nothing opens, closes or waits for an answer.
bool IsQuiet();
// Until the hold ends, no page changes.
engine::Hold BlockPageChange();
void OpenIndicator(const engine::Callback<void()>& onShown);
void CloseIndicator();
// The player has stopped the battles that play themselves: the page that says so goes. False when there was none.
bool CloseAutoPause();

} // namespace BattleScreens
