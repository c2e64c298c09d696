/*
 * Names all eleven flood co-op requests for REPLY_READERS, since each of their replies has at
 * least one field to read.
 */
#include "records/methods/FloodCoop.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetEventFloodCoopTop, GetEventFloodCoopRescueRoomList, SearchEventFloodCoopRoom, StartEventFloodCoop,
              EndEventFloodCoop, ReceiveEventFloodCoopRewardList, GetEventFloodCoopSeasonRanking,
              GetEventFloodCoopGuildSeasonRanking, GetEventFloodCoopGuildSeasonTotalRanking,
              GetEventFloodCoopGuildMemberSeasonRanking, GetEventFloodCoopGuildMemberSeasonTotalRanking)
