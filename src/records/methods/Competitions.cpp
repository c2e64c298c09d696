/*
 * Hands REPLY_READERS the competition and co-op calls whose reply has fields, leaving out those
 * answered empty.
 */
#include "records/methods/Competitions.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetEventCompetitionTop, EndBattleEventCompetition, GetTrainingCompetitionTop,
              EndBattleTrainingCompetition, GetCoopList, GetCoopRescueRoomList, SearchCoopRoom, StartCoop, EndCoop,
              ReceiveCoopRewardList, BuyCoopStamina, GetRandomRewardSimple)
