// What happens in guilds by itself, reckoned by the clock from one request to the next.
#include <array>

#include "GuildChat.h"
#include "GuildTitles.h"
#include "Guilds.h"
#include "InstantGuilds.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Days.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

// The time since the last look. Each thing that happens at some hour of the day happens once.
struct Span {
  int64_t from = 0;
  int64_t to = 0;
  bool Holds(int64_t time) const { return time > from && time <= to; }
};

// They give each day what they have earned in battles, at the hour at which they come home.
void GiveExp(const SocialTurn& turn, Guild& guild, const Span& span) {
  constexpr int32_t exp = 20;
  for (int32_t today = GameDay(turn, span.from); today <= GameDay(turn, span.to); today++) {
    const int64_t start = StartOfDay(turn, today);
    for (const GuildMember& member : guild.members) {
      const auto person = FindPerson(turn, member.userid);
      const int64_t time = start + (person ? person->hours % 24 * hour : 0);
      if (person && span.Holds(time)) AddExp(turn, guild, exp, time);
    }
  }
}

// A guild takes who is strong enough for it; four of five people say yes.
bool SaysYes(const SocialTurn& turn, const Guild& guild, const GuildWish& wish) {
  constexpr int32_t ranksForEachOfGuild = 4;
  if (GuildOf(turn, wish.userid) || !HasPlace(turn, guild)) return false;
  const auto neighbour = FindNeighbour(turn, wish.userid);
  if (wish.kind == GuildWishKind::Request) return neighbour && neighbour->rank >= guild.info.rank * ranksForEachOfGuild;
  return neighbour && Chance(uint32_t(wish.time + wish.userid)).Happens(4, 5);
}

void AnswerWishes(const SocialTurn& turn, Guild& guild, int64_t now) {
  for (GuildWish& wish : guild.wishes) { // a player was to answer it, and leads no more
    const bool isForgotten = wish.kind == GuildWishKind::Request && wish.answer_time == 0;
    if (isForgotten && LeaderOf(guild).userid < 0) wish.answer_time = now;
  }
  for (const GuildWish& wish : std::vector(guild.wishes)) {
    if (wish.answer_time == 0 || wish.answer_time > now) continue;
    std::erase_if(guild.wishes, [&wish](const GuildWish& other) { return other.userid == wish.userid; });
    if (SaysYes(turn, guild, wish)) Join(turn, guild, wish.userid, wish.answer_time);
  }
}

// Twice a day somebody without a guild wants to join one that a player leads: who is nearest to them in rank.
void Apply(const SocialTurn& turn, Guild& guild, const Span& span) {
  constexpr std::array<int64_t, 2> times{6 * hour, 15 * hour};
  const int32_t leader = LeaderOf(guild).userid;
  const auto who = leader > 0 ? FindNeighbour(turn, leader) : std::nullopt;
  if (!who) return;
  for (int32_t today = GameDay(turn, span.from); today <= GameDay(turn, span.to); today++) {
    for (const int64_t time : times) {
      const int64_t moment = StartOfDay(turn, today) + time;
      if (!span.Holds(moment) || !HasPlace(turn, guild)) continue;
      const PersonRow* nearest = nullptr;
      for (const PersonRow& person : turn.Table<PersonContainer>().items) {
        const bool isTurnedAway = std::ranges::count(guild.turned_away, -person.key) > 0;
        if (isTurnedAway || GuildOf(turn, -person.key) || FindWish(guild, -person.key)) continue;
        if (!nearest || std::abs(person.rank - who->rank) < std::abs(nearest->rank - who->rank)) nearest = &person;
      }
      if (!nearest) return;
      if (guild.info.request_type == GuildRequestType::Freedom) {
        Join(turn, guild, -nearest->key, moment);
      } else {
        guild.wishes.push_back({GuildWishKind::Request, -nearest->key, moment});
      }
    }
  }
}

int32_t DaysUntilExile(const SocialTurn& turn, GuildExileAutoType type) {
  const proto::ServerConstInfo& constants = turn.Constants();
  switch (type) {
    case GuildExileAutoType::DaysShort:
      return constants.guild_exile_auto_day_short;
    case GuildExileAutoType::DaysMiddle:
      return constants.guild_exile_auto_day_middle;
    case GuildExileAutoType::DaysLong:
      return constants.guild_exile_auto_day_long;
    default:
      return 0;
  }
}

// Who hasn't been at home for long has to go, but not the leader.
void ExileLost(const SocialTurn& turn, Guild& guild, int64_t now) {
  const int32_t days = DaysUntilExile(turn, guild.info.exile_auto_type);
  if (days == 0) return;
  for (const GuildMember& member : std::vector(guild.members)) {
    const auto neighbour = FindNeighbour(turn, member.userid);
    const bool isLost = neighbour && neighbour->last_home_time != 0 && neighbour->last_home_time < now - days * day;
    if (isLost && member.post != GuildPostType::Leader) {
      Leave(turn, guild, member.userid, now, GuildChatSystemInfoType::ExileAuto);
    }
  }
}

Span Since(Guild& guild, int64_t now) {
  constexpr int64_t longest = 30 * day; // of what was before, nobody asks
  return {std::max(std::exchange(guild.lived_until, now), now - longest), now};
}

} // namespace

void LiveOn(const SocialTurn& turn) {
  const int64_t now = turn.Now();
  WelcomeNewcomers(turn);
  for (Guild& guild : AllGuilds(turn)) {
    const Span span = Since(guild, now);
    GiveExp(turn, guild, span);
    AnswerWishes(turn, guild, now);
    Apply(turn, guild, span);
    ExileLost(turn, guild, now);
    WelcomeGuests(turn, guild, span.from);
    LetTalk(turn, guild, span.from, span.to);
    Deliver(turn, guild);
  }
  for (Guild& guild : AllGuilds(turn)) ReceiveTitles(turn, guild); // places depend on all of them
  for (Guild& guild : turn.common.state.SharedWorld().instant_guilds) {
    const Span span = Since(guild, now);
    LetTalk(turn, guild, span.from, span.to);
    Deliver(turn, guild);
  }
}

} // namespace servers
