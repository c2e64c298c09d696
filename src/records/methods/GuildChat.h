/*
 * Describes guild chat, with posting, reading, deleting and reporting, plus requests to support
 * office work. Reading works with a cursor: a list request sends since_chatid, and its reply
 * returns next_since_chatid for the following one. The instant guild calls mirror the ordinary
 * chat calls but add instant_guild_typeid to say which chat is meant. Text posts return a chat
 * list, while stamps and deletions return empty replies, so the caller has to update its own view
 * after those.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"
#include "records/data/Guilds.h"
#include "records/enums/Guilds.h"

// Guild chat, and support for the office work of other members.

namespace proto {

struct GetGuildOfficeWorkSupportListSendData {
  static constexpr int Method = 192;
  using Reply = struct GetGuildOfficeWorkSupportListReceiveData;
  DESCRIBE(GetGuildOfficeWorkSupportListSendData)
};

struct GetGuildOfficeWorkSupportListReceiveData {
  std::vector<GuildOfficeWorkSupportRequestInfo> office_work_support_requests;
  int32_t reward_receive_remain = 0;
  DESCRIBE(GetGuildOfficeWorkSupportListReceiveData, office_work_support_requests, reward_receive_remain)
};

struct SupportGuildOfficeWorkSendData {
  static constexpr int Method = 193;
  using Reply = struct SupportGuildOfficeWorkReceiveData;
  // Several supports can go out in one request, and the reply answers with totals instead of one
  // result for each.
  std::vector<GuildOfficeWorkSupportInfo> office_work_supports;
  DESCRIBE(SupportGuildOfficeWorkSendData, office_work_supports)
};

struct SupportGuildOfficeWorkReceiveData {
  std::vector<cache::RewardCommon> rewards;
  // Kept apart from result_count, so do not assume that the two numbers match.
  int32_t support_count = 0;
  int32_t result_count = 0;
  DESCRIBE(SupportGuildOfficeWorkReceiveData, rewards, support_count, result_count)
};

struct SubmitGuildChatSendData {
  static constexpr int Method = 194;
  using Reply = struct SubmitGuildChatReceiveData;
  std::string text;
  GuildChatSubmitType submit_type{};
  DESCRIBE(SubmitGuildChatSendData, text, submit_type)
};

struct SubmitGuildChatReceiveData {
  // No cursor comes with this list, so posting does not give a new since_chatid; that comes from
  // GetGuildChatList.
  std::vector<GuildChatInfo> chat_list;
  DESCRIBE(SubmitGuildChatReceiveData, chat_list)
};

struct DeleteGuildChatSendData {
  static constexpr int Method = 195;
  using Reply = struct DeleteGuildChatReceiveData;
  int64_t chatid = 0;
  DESCRIBE(DeleteGuildChatSendData, chatid)
};

// The id is not returned, so the caller must keep the chatid it sent in order to drop the message
// from its list.
struct DeleteGuildChatReceiveData {
  DESCRIBE(DeleteGuildChatReceiveData)
};

struct GetGuildChatListSendData {
  static constexpr int Method = 196;
  using Reply = struct GetGuildChatListReceiveData;
  // Zero is the starting cursor. If a reply gives next_since_chatid 120, the next request carries
  // 120 here.
  int64_t since_chatid = 0;
  DESCRIBE(GetGuildChatListSendData, since_chatid)
};

struct GetGuildChatListReceiveData {
  std::vector<GuildChatInfo> chat_list;
  int64_t next_since_chatid = 0;
  DESCRIBE(GetGuildChatListReceiveData, chat_list, next_since_chatid)
};

struct SubmitStampGuildChatSendData {
  static constexpr int Method = 197;
  using Reply = struct SubmitStampGuildChatReceiveData;
  int32_t stampid = 0;
  GuildChatSubmitType submit_type{};
  DESCRIBE(SubmitStampGuildChatSendData, stampid, submit_type)
};

// Unlike a text post, a stamp post returns no chats, so fetch the list to see it.
struct SubmitStampGuildChatReceiveData {
  DESCRIBE(SubmitStampGuildChatReceiveData)
};

struct ReportGuildChatSendData {
  static constexpr int Method = 198;
  using Reply = struct ReportGuildChatReceiveData;
  // Reporting names the guild as well as the chat, whereas deleting sends the chatid alone.
  int64_t guildid = 0;
  int64_t chatid = 0;
  GuildChatReportType report_type{};
  DESCRIBE(ReportGuildChatSendData, guildid, chatid, report_type)
};

struct ReportGuildChatReceiveData {
  int64_t supportid = 0;
  DESCRIBE(ReportGuildChatReceiveData, supportid)
};

struct SubmitInstantGuildChatSendData {
  static constexpr int Method = 199;
  using Reply = struct SubmitInstantGuildChatReceiveData;
  std::string text;
  GuildChatSubmitType submit_type{};
  // Present in all four instant guild requests; it starts at 0, so set it each time a request is
  // built.
  int64_t instant_guild_typeid = 0;
  DESCRIBE(SubmitInstantGuildChatSendData, text, submit_type, instant_guild_typeid)
};

struct SubmitInstantGuildChatReceiveData {
  std::vector<GuildChatInfo> chat_list;
  DESCRIBE(SubmitInstantGuildChatReceiveData, chat_list)
};

struct DeleteInstantGuildChatSendData {
  static constexpr int Method = 200;
  using Reply = struct DeleteInstantGuildChatReceiveData;
  int64_t chatid = 0;
  int64_t instant_guild_typeid = 0;
  DESCRIBE(DeleteInstantGuildChatSendData, chatid, instant_guild_typeid)
};

struct DeleteInstantGuildChatReceiveData {
  DESCRIBE(DeleteInstantGuildChatReceiveData)
};

struct GetInstantGuildChatListSendData {
  static constexpr int Method = 201;
  using Reply = struct GetInstantGuildChatListReceiveData;
  int64_t since_chatid = 0;
  int64_t instant_guild_typeid = 0;
  DESCRIBE(GetInstantGuildChatListSendData, since_chatid, instant_guild_typeid)
};

struct GetInstantGuildChatListReceiveData {
  std::vector<GuildChatInfo> chat_list;
  // Keep one cursor for each instant_guild_typeid and another for the ordinary chat, because
  // mixing them could skip or repeat messages.
  int64_t next_since_chatid = 0;
  DESCRIBE(GetInstantGuildChatListReceiveData, chat_list, next_since_chatid)
};

struct SubmitStampInstantGuildChatSendData {
  static constexpr int Method = 202;
  using Reply = struct SubmitStampInstantGuildChatReceiveData;
  int32_t stampid = 0;
  GuildChatSubmitType submit_type{};
  int64_t instant_guild_typeid = 0;
  DESCRIBE(SubmitStampInstantGuildChatSendData, stampid, submit_type, instant_guild_typeid)
};

// Empty like the ordinary stamp reply, so it too is left out of the reader list in GuildChat.cpp.
struct SubmitStampInstantGuildChatReceiveData {
  DESCRIBE(SubmitStampInstantGuildChatReceiveData)
};

} // namespace proto
