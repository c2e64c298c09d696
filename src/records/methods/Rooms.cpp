/*
 * Passes to REPLY_READERS the room methods whose replies carry fields; BackstageActionsvRoom and
 * CancelComebackBattle have empty replies and aren't listed.
 */
#include "records/methods/Rooms.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetActionsvRoomList, SearchActionsvRoomList, CreateActionsvRoom, ReserveActionsvRoom, FinishActionsvRoom,
              FailedActionsvRoom, MatchingActionsvRoom, MatchingActionsvRoomOnce, ReplayActionsvRoom,
              BackstageCheckResultActionsvRoom, ComebackBattle)
