#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "records/data/Guilds.h"
#include "servers/SocialTurn.h"

// What is said in the chats of guilds: by players, by the server, and by the others, who answer and talk among
// themselves. There is a chat from the day on which a player reads it.
namespace servers {

std::string NameOf(const SocialTurn& turn, int32_t userid);

// The server tells the members of it. Some news have a number, too.
void TellNews(const SocialTurn& turn, Guild& guild, GuildChatSystemInfoType news, const std::string& about,
              int64_t time, int32_t number = 0);
// One of the others has something to say to that: a kind of guildanswers.csv. The user whom it is about stays silent.
void Comment(const SocialTurn& turn, Guild& guild, std::string_view kind, int32_t userid, int64_t time);
// The player says something, and may get an answer.
void Say(const SocialTurn& turn, Guild& guild, const std::string& text, GuildChatTextType type);

// They talk to each other from time to time. The same minutes always bring the same.
void LetTalk(const SocialTurn& turn, Guild& guild, int64_t from, int64_t to);
// What has been said until now can be read.
void Deliver(const SocialTurn& turn, Guild& guild);

// All that came after that line, as the player sees it.
std::vector<proto::GuildChatInfo> ChatSince(const SocialTurn& turn, const Guild& guild, int64_t chatid);

} // namespace servers
