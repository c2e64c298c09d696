/*
 * Names the six gacha requests whose replies REPLY_READERS covers.
 */
#include "records/methods/Gacha.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetGachaList, GetGachaDetail, ExecuteGacha, ResetGachaBox, GetGachaHistory, ExecuteGachaPointTrade)
