#pragma once

#include <cstdint>

#include "battle/net/MatchingManager.h"

class PageBase;

// The way into the room of a co-op battle, of the usual ones (Coop) and of floods (EventFloodCoop), and back to where
// these are chosen. CoopManager says how the player comes into the room: into a new one, a known one or any.
namespace CoopRooms {

using Done = MatchingManager::Done;

struct Callbacks : MatchingManager::Callbacks {
  Refused start; // the server refuses the start, or the place in a known room
};

// First the check, which asks the player, then the load, then the start.
void CheckCoop(WorkerType type, const engine::Callback<void(bool isYes)>& cb);
void LoadStartCoop(WorkerType type, const Done& cb);
void StartCoop(WorkerType type, int32_t coopid, int32_t deck_id, const Callbacks& callbacks, bool is_rematch = false);
// The last one once more, with the same deck. A guest looks for the room that the host opens again.
void RematchCoop(WorkerType type, const Callbacks& callbacks);

// From a page whose start was given up to the quests, or to the event of the flood.
void ChangePageTop(PageBase& page);
void ChangeQuestSelectTop(PageBase& page);
void ChangeEventFloodCoopTop(PageBase& page, int32_t event_topid);
// The same for whoever found no room, or was sent out of one: ends the battle that the server counts as begun.
void CancelRetry(WorkerType type);

} // namespace CoopRooms
