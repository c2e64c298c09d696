/*
 * Numbers the posts, settings and chat of guilds. For chat, one enum tells what kind of text a
 * message is, another which system notice it can be, and others cover reports and deletions. Every
 * enum keeps zero for None.
 */
#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Of guilds and their chat.

enum class GuildPostType : int32_t {
  None,
  General,
  // Numbers don't follow authority: Leader is 2 and SubLeader 3, so a post must be compared by
  // equality and not by size.
  Leader,
  SubLeader,
};
ENUM_NAMES(GuildPostType, None, General, Leader, SubLeader)

enum class UserGuildScoutState : int32_t {
  None,
  Hide,
  Impossible,
  Possible,
  Ongoing,
};
ENUM_NAMES(UserGuildScoutState, None, Hide, Impossible, Possible, Ongoing)

enum class GuildStyle : int32_t {
  None,
  Freedom,
  Biginner,
  Casual,
  Heavy,
  Mute,
};
ENUM_NAMES(GuildStyle, None, Freedom, Biginner, Casual, Heavy, Mute)

enum class GuildActivityTimeType : int32_t {
  None,
  Freedom,
  Morning,
  Noon,
  Night,
  Midnight,
};
ENUM_NAMES(GuildActivityTimeType, None, Freedom, Morning, Noon, Night, Midnight)

enum class GuildRequestType : int32_t {
  None,
  Freedom,
  NeedPermit,
};
ENUM_NAMES(GuildRequestType, None, Freedom, NeedPermit)

enum class GuildExileAutoType : int32_t {
  None,
  // These are steps and not day counts: DaysLong is 3, which does not mean three days.
  DaysShort,
  DaysMiddle,
  DaysLong,
};
ENUM_NAMES(GuildExileAutoType, None, DaysShort, DaysMiddle, DaysLong)

enum class GuildChatSubmitType : int32_t {
  None,
  OfficeWorkThanks,
};
ENUM_NAMES(GuildChatSubmitType, None, OfficeWorkThanks)

enum class GuildChatReportType : int32_t {
  None,
  Spam,
  Company,
  Nuisance,
  Other,
  SizeofGuildChatReportType,
};
ENUM_NAMES(GuildChatReportType, None, Spam, Company, Nuisance, Other, SizeofGuildChatReportType)

enum class GuildChatTextType : int32_t {
  None,
  Normal,
  Stamp,
  SystemInfo,
  EventInfo,
};
ENUM_NAMES(GuildChatTextType, None, Normal, Stamp, SystemInfo, EventInfo)

enum class GuildChatSystemInfoType : int32_t {
  None,
  Create,
  Rankup,
  Join,
  Leave,
  Exile,
  ExileAuto,
  ChgLeader,
  AppendSubleader,
  // Notices about guild events fill 9 to 16, between the everyday ones (1 to 8) and
  // StoryTowerClear (17). The second pickup notice is 16, apart from the first at 12, so both must
  // be named where either is meant.
  EventGuildEncourageIncreaseMemberStart,
  EventGuildEncourageIncreaseMemberResultSuccess,
  EventGuildEncourageIncreaseMemberResultFailed,
  EventGuildBattlePredictionPickupGroupNotice,
  EventGuildBattlePredictionRank1CountResult,
  EventGuildLoginStart,
  EventGuildLoginMemberNum,
  EventGuildBattlePredictionPickupGroupNotice2,
  StoryTowerClear,
  SizeofGuildChatSystemInfoType,
};
ENUM_NAMES(GuildChatSystemInfoType, None, Create, Rankup, Join, Leave, Exile, ExileAuto, ChgLeader, AppendSubleader,
           EventGuildEncourageIncreaseMemberStart, EventGuildEncourageIncreaseMemberResultSuccess,
           EventGuildEncourageIncreaseMemberResultFailed, EventGuildBattlePredictionPickupGroupNotice,
           EventGuildBattlePredictionRank1CountResult, EventGuildLoginStart, EventGuildLoginMemberNum,
           EventGuildBattlePredictionPickupGroupNotice2, StoryTowerClear, SizeofGuildChatSystemInfoType)

enum class GuildChatDeleteType : int32_t {
  None,
  User,
  Auth,
  Admin,
  AccountDelete,
};
ENUM_NAMES(GuildChatDeleteType, None, User, Auth, Admin, AccountDelete)
