#pragma once

#include <string>

#include "engine/base/Callback.h"

// What the player is told when a room can't be had, and how the game goes on then.
namespace RoomMessages {

// The game starts anew when it closes.
void OpenMessageAndReset();
// No starts the game anew, after `onNo`.
void AskToTryAgain(const engine::Callback<void()>& onYes, const engine::Callback<void()>& onNo);
// The room of a co-op battle has gone: another one may be looked for.
void RetryMatching(const std::string& text);

} // namespace RoomMessages
