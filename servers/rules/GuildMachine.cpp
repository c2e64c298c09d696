/*
 * Shows the offers of the guild's machine and how it stands for one player. MachineFor also
 * writes: it keeps in guild_visits the rank and gauge last seen, so that a new rank is reported
 * only by the first call after it.
 */
#include "GuildMachine.h"

#include "data/tables/RowTables.h"
#include "servers/rules/Days.h"

namespace servers {
namespace {

struct OfferRow {
  int32_t trade_rank = 0;
  int32_t total_gauge = 0;
  int32_t get_stamina = 0;
  int32_t trade_need_ticket_num = 0;
  int32_t trade_need_money_guild = 0;
  DESCRIBE(OfferRow, trade_rank, total_gauge, get_stamina, trade_need_ticket_num, trade_need_money_guild)
};
using GuildMachineContainer = RowTable<OfferRow, void>;
const TableClass<GuildMachineContainer> offers("guildmachine");

} // namespace

std::vector<proto::GuildStaminaTradeInfo> MachineOffers(const SocialTurn& turn) {
  std::vector<proto::GuildStaminaTradeInfo> infos;
  for (const OfferRow& row : turn.Table<GuildMachineContainer>().items) {
    infos.push_back(
        {row.trade_rank, row.total_gauge, row.get_stamina, row.trade_need_ticket_num, row.trade_need_money_guild});
  }
  return infos;
}

proto::GuildStaminaTradeMyInfo MachineFor(const SocialTurn& turn, const Guild& guild) {
  constexpr int32_t tenths = 10; // pages show the gauge as whole per cent
  GuildVisits& visits = turn.player->guild_visits;
  const int32_t today = GameDay(turn, turn.Now());
  proto::GuildStaminaTradeMyInfo machine{.trade_rank = guild.trade_rank, .old_trade_rank = {}, .old_total_gauge = {}};
  if (visits.trade_day == today) machine.next_trade_time = int32_t(StartOfDay(turn, today + 1));
  const int32_t formerRank = std::exchange(visits.trade_rank, guild.trade_rank);
  const int32_t formerGauge = std::exchange(visits.trade_gauge, guild.trade_gauge);
  if (formerRank != guild.trade_rank) {
    machine.old_trade_rank = {formerRank};
    // In whole per cent, the rest cut off: 457 becomes 45. It stays stored, so later calls still
    // send the old gauge although old_trade_rank is empty again. A former gauge below 10 becomes 0
    // and isn't sent.
    visits.former_gauge = formerGauge / tenths;
  }
  if (visits.former_gauge > 0) machine.old_total_gauge = {visits.former_gauge};
  return machine;
}

} // namespace servers
