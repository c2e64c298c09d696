/*
 * Lists for REPLY_READERS the home calls with reply fields, leaving out ExchangePowerUpItem.
 */
#include "records/methods/Home.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetHome, GetHome2, GetLoginBonusInfo, SelectLoginBonus, SellItem, SellItemLimitBreakMultiple,
              GetItemBoxDetail, UseItemBox, GetItemLookupScheduleList, ReceiveMissionReward)
