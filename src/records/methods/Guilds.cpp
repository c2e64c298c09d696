/*
 * Passes to REPLY_READERS the base names of the guild calls whose ReceiveData struct has fields;
 * calls with an empty reply, such as CreateGuild, are left out.
 */
#include "records/methods/Guilds.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetTopGuild, SearchGuild, GetGuildJoinRequestList, SearchScoutingUserGuild, GetScoutingUserListGuild,
              GetInviteUserListGuild, GetScoutedListGuild, GetMemberGuild, AddExpGuild, ForceLeaderChangeGuild,
              GetInnerCommentGuild, ChangeInnerCommentGuild, GetGuildDetail, GetGuildDetailAndMemberGuild,
              GetGuildTitle, GetPlayRankingGuild, GetRankingGuild, GetMemberInstantGuild, GetInstantGuildJoin,
              GetRankingInstantGuildInGuild)
