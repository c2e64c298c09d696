#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/EventGachas.h"
#include "records/data/Guilds.h"

// What all players of these servers share: the guilds, with everybody who is in them. Users with negative ids are the
// people of content/server/people.csv.
namespace servers {

struct GuildMember {
  int32_t userid = 0;
  GuildPostType post{};
  int32_t order = 0;       // in which they joined
  int64_t read_chatid = 0; // the last line that this player has read
  int64_t joined = 0;      // 0 for who has always been there
  int64_t left = 0;        // 0 for who still is
  DESCRIBE(GuildMember, userid, post, order, read_chatid, joined, left)
};

// Somebody who may join: who wants to, is asked by those who lead, or is introduced to them.
enum class GuildWishKind : int32_t { Request, Scout, Invite };
ENUM_NAMES(GuildWishKind, Request, Scout, Invite)

struct GuildWish {
  GuildWishKind kind{};
  int32_t userid = 0;
  int64_t time = 0;
  int64_t answer_time = 0; // when the other side answers by itself; 0 where a player does
  DESCRIBE(GuildWish, kind, userid, time, answer_time)
};

// A line of a guild's chat.
struct GuildPost {
  int64_t chatid = 0; // 0 for what is still to be said
  int64_t time = 0;
  int32_t userid = 0; // 0 for the server itself
  std::string text;   // a stamp's id
  GuildChatTextType text_type{};
  GuildChatSystemInfoType news{};
  GuildChatDeleteType delete_type{};
  std::vector<int32_t> reported; // by these users
  DESCRIBE(GuildPost, chatid, time, userid, text, text_type, news, delete_type, reported)
};

struct GuildTalk {
  int32_t key = 0; // in guildtalk.csv
  int64_t time = 0;
  DESCRIBE(GuildTalk, key, time)
};

// A hand that a player has lent to another one's office work.
struct OfficeHelp {
  int32_t userid = 0; // whose work it is
  int64_t office_work_orderid = 0;
  int32_t helper = 0;
  int64_t time = 0;
  DESCRIBE(OfficeHelp, userid, office_work_orderid, helper, time)
};

struct Guild {
  proto::GuildInfo info; // without what its members make of it
  std::string inner_comment;
  int64_t inner_comment_time = 0;
  std::vector<GuildMember> members;
  std::vector<GuildMember> former_people; // who have left lately: what they did for the guild stays
  std::vector<GuildMember> guests;        // people without a guild, who fight along on its map
  int32_t last_order = 0;
  std::vector<GuildWish> wishes;
  std::vector<int32_t> turned_away;           // people who were refused, or had to go: they don't ask again
  std::vector<cache::GuildTitleCache> titles; // by received_index, from 1 on
  int32_t titles_day = 0;                     // when it last got those of events
  int32_t said = 0;                           // by its members, in all
  int32_t supports = 0;                       // of each other's office work,
  std::vector<OfficeHelp> office_helps;       // and of these the last ones between players
  int32_t trade_rank = 1;                     // of its machine
  int32_t trade_gauge = 0;                    // per mille
  std::vector<GuildPost> chat;                // the last lines
  std::vector<GuildPost> coming;              // what will be said soon
  int64_t last_chatid = 0;
  int64_t chat_since = 0;                     // 0 while no player reads it
  std::vector<GuildTalk> talks;               // of the last days
  std::vector<int64_t> answers;               // when its members last answered a player
  int64_t lived_until = 0;                    // all that happens by itself has happened up to then
  int64_t founded = 0;                        // 0 for those that have always been there
  int32_t first_day = 0;                      // of the event's turn for which it was made; 0 for one that stays
  std::vector<cache::GuildBoostCache> boosts; // that its players have found in floods,
  int64_t boosts_time = 0;                    // in the turn of the event that began then
  DESCRIBE(Guild, info, inner_comment, inner_comment_time, members, former_people, guests, last_order, wishes,
           turned_away, titles, titles_day, said, supports, office_helps, trade_rank, trade_gauge, chat, coming,
           last_chatid, chat_since, talks, answers, lived_until, founded, first_day, boosts, boosts_time)
};

struct GuildScore {
  int64_t guildid = 0;
  int64_t score = 0;
  DESCRIBE(GuildScore, guildid, score)
};

// How the guilds that took part did in a turn of an event, the best first.
struct EventResult {
  int32_t event_topid = 0;
  int32_t first_day = 0;
  std::vector<GuildScore> scores;
  DESCRIBE(EventResult, event_topid, first_day, scores)
};

struct World {
  std::vector<Guild> guilds;         // those of guilds.csv, and those that players have founded
  std::vector<int32_t> ended_guilds; // of guilds.csv: they don't come again
  std::vector<Guild> instant_guilds;
  int64_t last_guildid = 1000;
  std::vector<EventResult> event_results; // of the last turns that are over
  DESCRIBE(World, guilds, ended_guilds, instant_guilds, last_guildid, event_results)
};

// What one player has been told of guilds, and has done there today.
struct GuildVisits {
  bool is_known = false; // whether the world knows this player's guild
  int64_t guildid = 0;   // of which the rest is told
  int32_t rank = 0;
  int32_t trade_rank = 0;
  int32_t trade_gauge = 0;
  int32_t former_gauge = 0;  // before the rank changed last
  int32_t told_title = 0;    // received_index of the last one that was announced,
  int32_t checked_title = 0; // and of the last one seen in the list
  int64_t comment_time = 0;
  int32_t leader_day = 0; // when it was asked whether to take over
  // Game days
  int32_t visit_day = 0;
  int32_t ticket_day = 0;
  int32_t trade_day = 0;
  int32_t offer_day = 0;
  int32_t support_day = 0;
  std::vector<int64_t> supported; // orders of office work, on that day
  DESCRIBE(GuildVisits, is_known, guildid, rank, trade_rank, trade_gauge, former_gauge, told_title, checked_title,
           comment_time, leader_day, visit_day, ticket_day, trade_day, offer_day, support_day, supported)
};

} // namespace servers
