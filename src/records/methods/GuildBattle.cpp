/*
 * Names the seventeen guild battle requests whose replies have fields. Selecting an enemy and
 * sending a prediction are left out of the list, because their replies are empty and give a reader
 * nothing to fill.
 */
#include "records/methods/GuildBattle.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetMemoriesEventGuildBattleLeagueList, GetMemoriesEventGuildBattleLeagueCeremony, GetEventGuildBattleTop,
              UseTicketEventGuildBattle, StartBattleEventGuildBattle, EndBattleEventGuildBattle,
              GetEventGuildBattleRanking, GetEventGuildBattleRankingUserList, GetEventGuildBattleBonus,
              GetEventGuildBattleElementBonus, GetEventGuildBattleDamageLog,
              GetEventGuildBattleDailyGuildGroupRankingDetail, GetEventGuildBattlePlayDailyGuildGroupRankingDays,
              GetEventGuildBattlePlayDailyGuildGroupRankingDetail, GetEventGuildBattleRewardDetail,
              GetEventGuildBattleLeagueBlockTop, GetEventGuildBattleLeagueBlock)
