/*
 * Keeps guilds that belong to one turn of an event and offers them to players without a guild. A
 * guild is known by its type and the first day of that turn, so the same type has a new guild in
 * the next turn. It is made when the first player joins, and until then lookups give null.
 * Ordinary guilds can also take in guests for the same events, kept apart from their members.
 */
#include "InstantGuilds.h"

#include "GuildChat.h"
#include "Guilds.h"
#include "data/tables/RowTables.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

// The key also serves as guildid of the guilds made from the row, which is why a lookup needs the
// first day as well to tell the turns apart.
struct InstantGuildRow {
  int32_t key = 0; // the type
  int32_t event = 0;
  std::string name;
  std::string comment;
  DESCRIBE(InstantGuildRow, key, event, name, comment)
};
using InstantGuildContainer = IntKeyContainerBase<InstantGuildRow>;
const TableClass<InstantGuildContainer> instantGuilds("instantguilds");

bool IsForGuilds(const proto::EventTopCacheInfo& event) {
  return !event.recapture_battle.empty() || !event.flood_coops.empty() || !event.guild_battles.empty();
}

// Those whose event is played now.
std::vector<const InstantGuildRow*> OpenOnes(const SocialTurn& turn) {
  std::vector<const InstantGuildRow*> open;
  const auto events = Events(turn);
  for (const InstantGuildRow& row : turn.Table<InstantGuildContainer>().items) {
    const auto event = std::ranges::find(events, row.event, &proto::EventTopCacheInfo::event_topid);
    if (event != events.end() && IsForGuilds(*event) && IsRunning(turn, event->main_schedule)) open.push_back(&row);
  }
  return open;
}

int32_t Today(const SocialTurn& turn) {
  return GameDay(turn, turn.Now());
}

// Null while nobody has joined it.
Guild* Find(const SocialTurn& turn, const InstantGuildRow& row, int32_t day) {
  // Any day within a turn leads to the same first day, so a guild is found from whatever day of
  // its turn is asked for.
  const int32_t firstDay = FirstDayOfTurn(turn, "Event", row.event, day);
  auto& guilds = turn.common.state.SharedWorld().instant_guilds;
  const auto found = std::ranges::find_if(
      guilds, [&](const Guild& guild) { return guild.info.guildid == row.key && guild.first_day == firstDay; });
  return found != guilds.end() ? &*found : nullptr;
}

// With five to nine people who look for a guild.
Guild Make(const SocialTurn& turn, const InstantGuildRow& row) {
  Guild guild;
  guild.info = {.guildid = row.key, .name = row.name, .rank = 1, .comment = row.comment, .guild_title = {}};
  guild.first_day = FirstDayOfTurn(turn, "Event", row.event, Today(turn));
  guild.lived_until = guild.founded = turn.Now();
  // A first day of 20 starts the chat at 20000, so its numbers are above those of a turn that
  // began on day 19, as long as that one had fewer than 1000 lines.
  guild.last_chatid = guild.first_day * int64_t{1000}; // clients ask for what is newer than the last turn's lines
  size_t most = size_t(turn.common.chance.Between(5, 10));
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    if (most == 0) break;
    // People from the table go by their negated key as userid, which keeps them apart from the
    // players. Who already has a guild is skipped and doesn't use up a place.
    if (GuildOf(turn, -person.key)) continue;
    guild.members.push_back({-person.key, GuildPostType::General, ++guild.last_order});
    most--;
  }
  return guild;
}

} // namespace

std::vector<proto::InstantGuildJoinInfo> InstantGuildsToJoin(const SocialTurn& turn) {
  std::vector<proto::InstantGuildJoinInfo> types;
  const int32_t userid = turn.player->userid;
  if (GuildOf(turn, userid)) return types;
  for (const InstantGuildRow* row : OpenOnes(turn)) {
    Guild* guild = Find(turn, *row, Today(turn));
    // A guild that isn't made yet is offered too, since joining is what makes it.
    if (!guild || !FindMember(*guild, userid)) types.push_back({row->key});
  }
  return types;
}

std::vector<proto::InstantGuildInfo> InstantGuildsOf(const SocialTurn& turn) {
  std::vector<proto::InstantGuildInfo> infos;
  for (const InstantGuildRow* row : OpenOnes(turn)) {
    Guild* guild = Find(turn, *row, Today(turn));
    if (guild && FindMember(*guild, turn.player->userid)) infos.push_back({InfoOf(turn, *guild), row->key});
  }
  return infos;
}

Guild* FindInstantGuild(const SocialTurn& turn, int64_t guildid, int32_t day) {
  const auto row = turn.Table<InstantGuildContainer>().Get(int32_t(guildid));
  return row ? Find(turn, *row, day) : nullptr;
}

Guild* InstantGuildFor(const SocialTurn& turn, int32_t event_topid, int32_t day) {
  const auto& rows = turn.Table<InstantGuildContainer>().items;
  const auto row = std::ranges::find(rows, event_topid, &InstantGuildRow::event);
  Guild* guild = row != rows.end() ? Find(turn, *row, day) : nullptr;
  // Without membership the result is null, even though the guild exists.
  return guild && FindMember(*guild, turn.player->userid) ? guild : nullptr;
}

Guild& MyInstantGuild(const SocialTurn& turn, int64_t instant_guild_typeid) {
  for (const InstantGuildRow* row : OpenOnes(turn)) {
    Guild* guild = row->key == instant_guild_typeid ? Find(turn, *row, Today(turn)) : nullptr;
    if (guild && FindMember(*guild, turn.player->userid)) return *guild;
  }
  Refuse(SvErr::InstantGuildNotJoinWarn);
}

Guild* GuildFor(const SocialTurn& turn, int32_t event_topid) {
  Guild* instant = InstantGuildFor(turn, event_topid, Today(turn));
  return instant ? instant : GuildOf(turn, turn.player->userid);
}

void JoinInstant(const SocialTurn& turn, int64_t instant_guild_typeid) {
  const auto open = OpenOnes(turn);
  const auto row = std::ranges::find(open, instant_guild_typeid, &InstantGuildRow::key);
  if (row == open.end()) Refuse(SvErr::InstantGuildEndScheduleWarn);
  // This comes before the guild is looked up or made, so a player who is refused leaves no new
  // guild behind.
  if (GuildOf(turn, turn.player->userid)) Refuse(SvErr::GuildJoinWarn);
  Guild* guild = Find(turn, **row, Today(turn));
  if (!guild) {
    auto& guilds = turn.common.state.SharedWorld().instant_guilds;
    const int32_t thisTurn = FirstDayOfTurn(turn, "Event", (*row)->event, Today(turn));
    const int32_t lastTurn = FirstDayOfTurn(turn, "Event", (*row)->event, thisTurn - 1);
    // If turns began on days 10, 20 and 30 and today is in the last, thisTurn is 30, lastTurn 20
    // and oldest 10. Guilds of this type from before day 10 go, the others stay.
    const int32_t oldest = FirstDayOfTurn(turn, "Event", (*row)->event, lastTurn - 1); // that may still be paid out
    std::erase_if(guilds,
                  [&](const Guild& former) { return former.info.guildid == (*row)->key && former.first_day < oldest; });
    // Added after the erasing, because erasing can move the guilds and the pointer would then lead
    // to another one.
    guild = &guilds.emplace_back(Make(turn, **row));
  }
  // Joining again changes nothing and puts no second line into the chat.
  if (FindMember(*guild, turn.player->userid)) return;
  guild->members.push_back({turn.player->userid, GuildPostType::General, ++guild->last_order});
  TellNews(turn, *guild, GuildChatSystemInfoType::Join, NameOf(turn, turn.player->userid), turn.Now());
}

void WelcomeGuests(const SocialTurn& turn, Guild& guild, int64_t since) {
  constexpr size_t most = 3;
  const auto isHere = [&turn](const GuildMember& guest) { return guest.left > turn.Now(); };
  // New guests come only when none of the former ones is still here, so calling this again during
  // the event doesn't add more.
  if (guild.info.is_allow_instant == 0 || std::ranges::any_of(guild.guests, isHere)) return;
  const auto open = OpenOnes(turn);
  if (open.empty()) return;
  const cache::ScheduleSimple played = FindEvent(turn, open[0]->event)->main_schedule;
  ForgetLongGone(guild.guests, turn.Now());
  size_t guests = 0;
  for (const PersonRow& person : turn.Table<PersonContainer>().items) {
    const bool comesEachDay = person.hours < day / hour;
    if (guests == most || !comesEachDay || GuildOf(turn, -person.key)) continue;
    // Nobody arrives before the event starts: with since at 100 and a start at 150, they count
    // from 150. They stay until its end, and that time is also what tells above whether they are
    // still here.
    guild.guests.push_back(
        {.userid = -person.key, .joined = std::max<int64_t>(since, played.start_time), .left = played.end_time});
    guests++;
  }
}

std::vector<const PersonRow*> PeopleAndGuestsAt(const SocialTurn& turn, const Guild& guild, int64_t time) {
  std::vector<const PersonRow*> people = PeopleAt(turn, guild, time);
  AddWhoWasThere(turn, guild.guests, time, people);
  return people;
}

} // namespace servers
