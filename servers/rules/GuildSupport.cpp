#include "GuildSupport.h"

#include "Guilds.h"
#include "data/tables/RowTables.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Days.h"
#include "servers/rules/OfficeOrders.h"

namespace servers {

// Three to six a day, between seven in the morning and midnight; the same whenever somebody looks.
std::vector<proto::GuildOfficeWorkSupportRequestInfo> SupportRequests(const SocialTurn& turn, const Guild& guild) {
  constexpr int32_t idsADay = 100;
  std::vector<proto::GuildOfficeWorkSupportRequestInfo> requests;
  const int32_t today = GameDay(turn, turn.Now());
  const auto& orders = turn.Table<OfficeOrderContainer>().items;
  std::vector<int32_t> people;
  for (const GuildMember& member : guild.members) {
    if (member.userid < 0) people.push_back(member.userid);
  }
  if (people.empty() || orders.empty()) return requests;
  Chance chance(uint32_t(guild.info.guildid * 6007 + today));
  const auto place = [&chance](size_t size) { return std::min(size_t(chance.Between(0, double(size))), size - 1); };
  const auto most = std::min(people.size(), 3 + place(4));
  for (size_t i = 0; i < most; i++) {
    const size_t who = place(people.size());
    const OfficeOrderRow& order = orders[place(orders.size())];
    const int64_t start = StartOfDay(turn, today) + int64_t(chance.Between(2, 19) * double(hour));
    const int32_t userid = people[who];
    people.erase(people.begin() + ptrdiff_t(who));
    const int64_t id = int64_t(today) * idsADay + int64_t(i), end = start + order.work_minute * minute;
    const GuildVisits& visits = turn.player->guild_visits;
    const bool isHelped = visits.support_day == today && std::ranges::count(visits.supported, id) > 0;
    const auto neighbour = FindNeighbour(turn, userid);
    if (isHelped || !neighbour || start > turn.Now() || end <= turn.Now()) continue;
    requests.push_back({userid, neighbour->name, neighbour->profile_cardid, {{id, order.name, int32_t(end)}}});
  }
  return requests;
}

int32_t RewardedSupportsLeft(const SocialTurn& turn) {
  const GuildVisits& visits = turn.player->guild_visits;
  const bool isToday = visits.support_day == GameDay(turn, turn.Now());
  const int32_t done = isToday ? int32_t(visits.supported.size()) : 0;
  return std::max(turn.Constants().office_work_guild_support_reward_daily_receive_max - done, 0);
}

} // namespace servers
