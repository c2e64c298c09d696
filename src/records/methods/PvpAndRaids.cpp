/*
 * Gives REPLY_READERS the PvP and raid calls whose replies have fields; RescueRequestEventRaid,
 * with its empty reply, is the one left out.
 */
#include "records/methods/PvpAndRaids.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetEventLimitedPvpTop, StartEventLimitedPvpBattle, EndEventLimitedPvpBattle,
              GetEventLimitedPvpBattleHistory, GetEventRaidTop, GetEventRaidList, StartEventRaid, EndBattleEventRaid,
              GetResultEventRaid, GetEventRescueRaidList, StartEventRescueRaid, GetEventRaidDamageRankingRewardInfo,
              GetEventRaidRanking, GetEventRaidDailyHighScoreList)
