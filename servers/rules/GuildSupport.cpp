/*
 * Lists the office work in a guild that the player can help with now, and records the help given.
 * Work of other players is read from their own records, while that of the guild's people is drawn
 * from a seed at each call and stored nowhere. Support builds this same list again before it
 * accepts a choice, so one that has run out or been helped already is dropped. The player's visits
 * remember the day's helps, and the guild remembers those given to players.
 */
#include "GuildSupport.h"

#include "Guilds.h"
#include "data/tables/RowTables.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Days.h"
#include "servers/rules/OfficeOrders.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

using Requests = std::vector<proto::GuildOfficeWorkSupportRequestInfo>;

// Only this player's own help hides an order; it stays open to other helpers.
bool IsHelped(const SocialTurn& turn, const Guild& guild, int32_t userid, int64_t orderid) {
  return std::ranges::any_of(guild.office_helps, [&](const OfficeHelp& help) {
    return help.userid == userid && help.office_work_orderid == orderid && help.helper == turn.player->userid;
  });
}

// Other players, each with all that their people are at.
void AddPlayers(const SocialTurn& turn, const Guild& guild, Requests& requests) {
  for (const GuildMember& member : guild.members) {
    const auto theirs = TurnOf(turn, member.userid);
    if (!theirs || member.userid == turn.player->userid) continue;
    // Not empty here: where TurnOf finds a player, FindNeighbour has an answer too.
    const auto neighbour = FindNeighbour(turn, member.userid);
    proto::GuildOfficeWorkSupportRequestInfo request{member.userid, neighbour->name, neighbour->profile_cardid, {}};
    for (const auto& office : theirs->All<proto::UserOfficeWorkInfo>()) {
      for (const auto& slot : office.worker_slots) {
        for (const proto::OfficeWorkWorkerInfo& work : slot.worker_info) {
          const int64_t id = work.worker.office_work_orderid;
          if (EndOf(work) <= turn.Now() || IsHelped(turn, guild, member.userid, id)) continue;
          request.orders.push_back({id, work.order_info.order.name, int32_t(EndOf(work))});
        }
      }
    }
    if (!request.orders.empty()) requests.push_back(std::move(request));
  }
}

// Three to six a day, between seven in the morning and midnight; the same whenever somebody looks.
void AddPeople(const SocialTurn& turn, const Guild& guild, Requests& requests) {
  constexpr int32_t idsADay = 100;
  const int32_t today = GameDay(turn, turn.Now());
  const auto& orders = turn.Table<OfficeOrderContainer>().items;
  std::vector<int32_t> people = PeopleNotLost(turn, guild);
  if (people.empty() || orders.empty()) return;
  // The seed is made of guild and day alone, so a later call on the same day draws the same
  // sequence.
  Chance chance(uint32_t(guild.info.guildid * 6007 + today));
  // The min keeps a draw at the very end of the range from giving an index past the last: size 4
  // gives 0 to 3.
  const auto place = [&chance](size_t size) { return std::min(size_t(chance.Between(0, double(size))), size - 1); };
  const auto most = std::min(people.size(), 3 + place(4));
  for (size_t i = 0; i < most; i++) {
    const size_t who = place(people.size());
    const OfficeOrderRow& order = orders[place(orders.size())];
    const int64_t start = StartOfDay(turn, today) + int64_t(chance.Between(2, 19) * double(hour));
    const int32_t userid = people[who];
    people.erase(people.begin() + ptrdiff_t(who));
    // Day 20000 and i = 2 give 2000002. The number comes out the same at the next call, so a help
    // can be found again by it.
    const int64_t id = int64_t(today) * idsADay + int64_t(i), end = start + order.work_minute * minute;
    const GuildVisits& visits = turn.player->guild_visits;
    const bool isHelped = visits.support_day == today && std::ranges::count(visits.supported, id) > 0;
    const auto neighbour = FindNeighbour(turn, userid);
    // Skipping has to wait until the draws of this round are done, or the work of everybody after
    // it would change.
    if (isHelped || !neighbour || start > turn.Now() || end <= turn.Now()) continue;
    requests.push_back({userid, neighbour->name, neighbour->profile_cardid, {{id, order.name, int32_t(end)}}});
  }
}

} // namespace

Requests SupportRequests(const SocialTurn& turn, const Guild& guild) {
  Requests requests;
  AddPlayers(turn, guild, requests);
  AddPeople(turn, guild, requests);
  return requests;
}

std::vector<proto::GuildOfficeWorkSupportInfo> Support(SocialTurn& turn, Guild& guild,
                                                       const std::vector<proto::GuildOfficeWorkSupportInfo>& chosen) {
  constexpr size_t mostKept = 200;
  std::vector<proto::GuildOfficeWorkSupportInfo> done;
  for (const auto& request : SupportRequests(turn, guild)) {
    for (const auto& order : request.orders) {
      const bool isChosen = std::ranges::any_of(chosen, [&](const proto::GuildOfficeWorkSupportInfo& support) {
        return support.userid == request.userid && support.office_work_orderid == order.office_work_orderid;
      });
      if (isChosen) done.push_back({request.userid, order.office_work_orderid});
    }
  }
  GuildVisits& visits = turn.player->guild_visits;
  const int32_t today = GameDay(turn, turn.Now());
  // Has to come before the new ids are added, or those of a former day would count against today's
  // limit.
  if (std::exchange(visits.support_day, today) != today) visits.supported.clear();
  for (const auto& [userid, orderid] : done) {
    visits.supported.push_back(orderid);
    // People have negative ids; for them the player's own list above is what AddPeople looks at.
    if (userid > 0) guild.office_helps.push_back({userid, orderid, turn.player->userid, turn.Now()});
  }
  // New helps are added at the end, so the oldest go first.
  if (guild.office_helps.size() > mostKept) {
    guild.office_helps.erase(guild.office_helps.begin(), guild.office_helps.end() - ptrdiff_t(mostKept));
  }
  guild.supports += int32_t(done.size());
  return done;
}

// A list left from another day counts as none. With a limit of 5, three helps leave 2, and seven
// leave 0 rather than -2.
int32_t RewardedSupportsLeft(const SocialTurn& turn) {
  const GuildVisits& visits = turn.player->guild_visits;
  const bool isToday = visits.support_day == GameDay(turn, turn.Now());
  const int32_t done = isToday ? int32_t(visits.supported.size()) : 0;
  return std::max(turn.Constants().office_work_guild_support_reward_daily_receive_max - done, 0);
}

} // namespace servers
