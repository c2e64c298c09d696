/*
 * Works out how far a guild's boosts have come during a flood, draws which one a player finds, and
 * applies them to a party. BoostsOf is the centre: it joins the event's list, the guild's own
 * finds and a share that grows with time. FindBoost uses it to leave out what is full, and the
 * public Strengthen to change the fighters. RaiseBoost writes the finds that BoostsOf later reads.
 */
#include "GuildBoosts.h"

#include <algorithm>

#include "data/tables/CoopId.h"
#include "data/tables/GuildTables.h"
#include "records/methods/FloodCoop.h"
#include "servers/rules/Guilds.h"

namespace servers {
namespace {

// The rates are per mille of the fighter's value; Hp and Sp are added as they are, and
// HealAfterSpecial counts steps.
enum class BoostEffect : int32_t { Hp, HpRate, AtkRate, DefRate, SupportRate, Sp, HealAfterSpecial, Withstand };
ENUM_NAMES(BoostEffect, Hp, HpRate, AtkRate, DefRate, SupportRate, Sp, HealAfterSpecial, Withstand)

struct BoostRow {
  int32_t key = 0;
  BoostEffect effect{};
  // What one find adds, and also the step to which the share of the guild's people is rounded. It
  // must be above zero, since BoostsOf divides by it.
  int32_t found = 0;
  DESCRIBE(BoostRow, key, effect, found)
};
using BoostContainer = IntKeyContainerBase<BoostRow>;
const TableClass<BoostContainer> boosts("guildboosts");

using Boosts = std::vector<cache::GuildBoostCache>;

std::vector<proto::EventFloodCoopGuildBoostInfo> AllBoosts(const SocialTurn& turn) {
  return turn.common.content.Read<proto::GetEventFloodCoopTopReceiveData>("floodcoop").event_info.guild_boosts;
}

// What its players have found in this turn.
Boosts& FoundBy(Guild& guild, const Flood& flood) {
  // Stores the new start and compares the old one, so the finds are cleared once when another
  // flood begins. Even reading through BoostsOf can therefore change the guild.
  if (std::exchange(guild.boosts_time, flood.start) != flood.start) guild.boosts.clear();
  return guild.boosts;
}

void Strengthen(Fighter& fighter, BoostEffect effect, int32_t value) {
  // Multiplies in 64 bits, as a large status times the rate could overflow 32. A status of 2000
  // with 50 gains 100.
  const auto raise = [value](int32_t& status) { status += int32_t(int64_t{status} * value / 1000); };
  auto& param = fighter.record.param;
  switch (effect) {
    case BoostEffect::Hp:
      return fighter.ChangeHpMax(param.hp_max + value);
    case BoostEffect::HpRate:
      // Counts from the maximum reached so far, so the order of boosts matters: 10000 with Hp 500
      // and then HpRate 100 gives 11550, the other way round 11500.
      return fighter.ChangeHpMax(param.hp_max + int32_t(int64_t{param.hp_max} * value / 1000));
    case BoostEffect::AtkRate:
      return raise(fighter.atk);
    case BoostEffect::DefRate:
      return raise(fighter.def);
    case BoostEffect::SupportRate:
      return raise(fighter.support);
    case BoostEffect::Sp:
      param.sp_now += value;
      return;
    case BoostEffect::HealAfterSpecial: {
      constexpr int32_t healing = 100; // per mille of the support for each step
      fighter.SkillOf(GameCardSelectSkill::Special)
          .effects.push_back(
              {.target = EffectTarget::PartyAll, .function = SkillFunction::HealSupport, .value = healing * value});
      return;
    }
    case BoostEffect::Withstand:
      fighter.changes.push_back({.condition = BattleConditionType::Guts, .value = value});
      return;
  }
}

} // namespace

Boosts BoostsOf(const SocialTurn& turn, const Flood& flood) {
  constexpr double ofPeople = .3; // so much of each do the guild's people find until the end
  Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild) return {};
  const Boosts& found = FoundBy(*guild, flood);
  // One member with a negative userid is enough for the whole share; more of them add nothing.
  const bool hasPeople = std::ranges::any_of(guild->members, [](const GuildMember& one) { return one.userid < 0; });
  Boosts reached;
  for (const proto::EventFloodCoopGuildBoostInfo& info : AllBoosts(turn)) {
    const auto season = std::ranges::find(flood.seasons, info.season, &Flood::Season::number);
    if (season == flood.seasons.end()) continue;
    const int32_t step = turn.Table<BoostContainer>().Get(info.boostid)->found;
    const double others = hasPeople ? ofPeople * info.max_value * ShareOfTime(turn, season->start, flood.end) : 0;
    const auto own = std::ranges::find(found, info.boostid, &cache::GuildBoostCache::boostid);
    // Rounded down to whole finds, then the guild's own are added. With a maximum of 1000, half of
    // the time gone and a step of 20, the people have 150, which counts as 140; own finds of 60
    // make it 200.
    const int32_t value = int32_t(others) / step * step + (own == found.end() ? 0 : own->value);
    reached.push_back({info.boostid, std::min(value, info.max_value)});
  }
  return reached;
}

std::optional<cache::RewardSimple> FindBoost(const SocialTurn& turn, const Flood& flood) {
  constexpr int32_t shareOf[] = {0, 50, 30, 15, 5, 5}; // by rarity
  const std::vector<proto::EventFloodCoopGuildBoostInfo> all = AllBoosts(turn);
  std::vector<int32_t> boostids, shares;
  for (const cache::GuildBoostCache& boost : BoostsOf(turn, flood)) {
    const auto info = std::ranges::find(all, boost.boostid, &proto::EventFloodCoopGuildBoostInfo::boostid);
    // Once all are full, nothing is left to draw and the answer is empty. The info needs no check,
    // since BoostsOf takes its ids from the same list.
    if (boost.value >= info->max_value) continue;
    // Both lists grow together, so that the drawn place fits either.
    boostids.push_back(boost.boostid);
    shares.push_back(shareOf[size_t(turn.Table<GuildBoostContainer>().Get(boost.boostid)->rarity)]);
  }
  const int place = shares.empty() ? -1 : turn.common.chance.Draw(shares);
  if (place < 0) return std::nullopt;
  const int32_t id = boostids[size_t(place)];
  // Only tells the find, one step of it; the guild's value stays as it is until RaiseBoost.
  return cache::RewardSimple{RewardType::GuildBattleBoost, id, turn.Table<BoostContainer>().Get(id)->found};
}

void RaiseBoost(SocialTurn& turn, int32_t boostid, int32_t by) {
  Guild* guild = GuildOf(turn, turn.player->userid);
  if (!guild) return;
  const auto found = std::ranges::find(guild->boosts, boostid, &cache::GuildBoostCache::boostid);
  // Adds without a limit, because BoostsOf caps the sum when it is read. The cast gives both
  // branches the type void.
  found == guild->boosts.end() ? guild->boosts.push_back({boostid, by}) : void(found->value += by);
}

void Strengthen(const SocialTurn& turn, int32_t coopid, std::vector<Fighter>& party) {
  const auto flood = FindFlood(turn, CoopId::Parse(coopid).large);
  if (!flood) return;
  for (const cache::GuildBoostCache& boost : BoostsOf(turn, *flood)) {
    // A zero would still hang an empty heal or Guts on each fighter.
    if (boost.value == 0) continue;
    const BoostEffect effect = turn.Table<BoostContainer>().Get(boost.boostid)->effect;
    // Changes the fighters in place, so a second call for the same party would add everything
    // again.
    for (Fighter& fighter : party) Strengthen(fighter, effect, boost.value);
  }
}

} // namespace servers
