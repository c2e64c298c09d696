/*
 * Hands the eight recapture battle methods to REPLY_READERS; each of their replies has at least
 * one field, so none is left out.
 */
#include "records/methods/RecaptureBattle.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetEventRecaptureBattleTop, StartEventRecaptureBattle, EndEventRecaptureBattle,
              GetEventRecaptureBattleLog, GetEventRecaptureBattleRanking,
              GetEventRecaptureBattleDailyGuildGroupRankingDetail,
              GetEventRecaptureBattlePlayDailyGuildGroupRankingDays,
              GetEventRecaptureBattlePlayDailyGuildGroupRankingDetail)
