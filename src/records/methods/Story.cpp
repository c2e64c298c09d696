/*
 * Lists for REPLY_READERS the story replies that have fields and the four quest replies, which
 * have no request record; four empty story replies are absent.
 */
#include "records/methods/Story.h"

#include "records/ReplyReaders.h"

REPLY_READERS(ReceiveStoryOnceReward, GetStoryDetail, SkipStory, ReceiveStoryBookSubgoalTotalReward,
              ReceiveStoryBookSubgoalTotalRewardAll, GetStoryTowerClearGuildMember,
              GetStoryTowerClearHighestGuildMember, ReceiveStorySeriesSubgoalTotalReward,
              ReceiveStorySeriesSubgoalTotalRewardAll, GetQuestList, GetQuestLookUpList, ReceiveQuestReward,
              ReceiveQuestRewardList)
