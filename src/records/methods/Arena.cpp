/*
 * Hands REPLY_READERS the arena calls whose reply has fields; the trinity shares them.
 */
#include "records/methods/Arena.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetArenaTargetUserList, LockArenaTargetUser, EndBattleArena, GetArenaTopRanking, HealArenaPlayCount,
              GetArenaRewardDetail, GetArenaBattleHistory, GetArenaBattleUser)
