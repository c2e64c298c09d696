// Whether the player can hold what a mission gives.

#include <algorithm>
#include <optional>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/MoneyLimit.h"
#include "game/guild/GuildManager.h"
#include "game/home/UserManager.h"
#include "game/items/ItemManager.h"
#include "game/missions/MissionManager.h"
#include "game/quests/QuestUtility.h"
#include "records/player/Battles.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"

namespace {

using State = MissionManager::StackOverState;

// Both numbers are in the unit of one reward type, so they can be compared directly. Reaching max
// still fits: 95 of 99 takes 4 more, but not 5.
struct Holding {
  int64_t num = 0;
  int64_t max = 0;
};

// Nothing for rewards that have no limit. Some belong to the event of the mission.
std::optional<Holding> HoldingOf(const cache::RewardSimple& reward, int32_t topId) {
  using enum RewardType;
  const DiffResultDataManagerGen& player = DiffResultDataManagerGen::Current();
  // Dereferenced without a check: GetStackOverState tests ServerConstants(), UserManager and
  // ItemManager before it calls here, and a new caller has to do the same.
  const proto::ServerConstInfo& limits = *player.server_const();
  const UserManager& user = *UserManager::instance();
  const int64_t most = MoneyLimit::Of(limits, reward.type).most;
  switch (reward.type) {
    case Item:
      return Holding{ItemManager::GetHaveNum(reward.id, reward.param1), limits.inventory_item_max};
    case PaypointFree:
      return Holding{user.freePaypoint(), limits.paypoint_free_max};
    case Stamina:
      return Holding{user.stamina(), limits.stamina_point_max};
    case EventCardLimitBreakParam1:
    case EventCardLimitBreakParam2: {
      // These items are looked up by the event top of the mission. Without a result there is
      // nothing to compare, and the reward counts as fitting.
      const auto items = QuestUtility::GetEventCardLimitBreakItemNum(topId, reward.type);
      return items ? std::optional(Holding{items->num, limits.inventory_item_max}) : std::nullopt;
    }
    case RaidRescueTicket: {
      // The cap comes with the ticket record itself, not from the server constants.
      const auto tickets = user.GetLimitedPointInfo(LimitedPointType::RaidRescueTicket, 0);
      return tickets ? std::optional(Holding{tickets->point, tickets->point_max}) : std::nullopt;
    }
    case Money:
    case MoneyArena:
    case MoneyArenaTrinity:
    case MoneyLimitBreakPieceBattle:
    case MoneyLimitBreakPieceAssist:
    case MoneyLimitBreakPieceBattleFestival:
    case MoneyLimitBreakPieceAssistFestival:
    case MoneyLimitBreakPieceBattleShopLimited:
    case MoneyLimitBreakPieceAssistShopLimited:
    case MoneyGuild:
      return Holding{user.GetMoney(reward.type), most};
    case MoneyEventPoint:
    case MoneyEventBossTicket:
    case MoneyRaidBeat:
    case MoneyRaidRescue:
    case MoneyEventGuildBattleRaid: {
      // Event money is kept per event top, so the reward type alone wouldn't find the right entry.
      const auto money = UserMoneyInfoListEx::FindMoenyByRewardType(player.user_money(), reward.type, topId);
      return money ? std::optional(Holding{money->num, most}) : std::nullopt;
    }
    case UserGuildExpPoint:
      // user_guild() is dereferenced here, which relies on GetStackOverState handling players
      // without a guild before it asks for a holding.
      return Holding{player.user_guild()->user_guild_exp_point_num, limits.user_guild_exp_point_max};
    default:
      return std::nullopt;
  }
}

// What happens to a reward that doesn't fit.
State WhenOver(RewardType type) {
  // GetGetRewardMissionIds drops only Over, so too much Money or guild experience doesn't keep a
  // mission out of that list.
  if (type == RewardType::Money) return State::WarnReceivable;
  return type == RewardType::UserGuildExpPoint ? State::GuildNotJoin : State::Over;
}

} // namespace

// Judges each reward on its own and folds the results into one state. Once a reward gives Over,
// later ones can't lower it.
MissionManager::StackOverState MissionManager::GetStackOverState(const proto::UserMissionInfo* mission,
                                                                 std::span<const int64_t> gathered) {
  const bool canBeTold =
      mission && !mission->rewards.empty() && ServerConstants() && UserManager::isValid() && ItemManager::isValid();
  // A null mission, one without rewards, or missing managers give Over, so callers treat what
  // can't be judged as not receivable.
  if (!canBeTold) return StackOverState::Over;
  StackOverState state = StackOverState::None;
  for (size_t i = 0; i < mission->rewards.size(); i++) {
    const cache::RewardSimple& reward = mission->rewards[i];
    StackOverState own = StackOverState::None;
    // Has to come before HoldingOf, which reads the guild record.
    if (reward.type == RewardType::UserGuildExpPoint && !GuildManager::isGuildJoined()) {
      own = StackOverState::GuildNotJoin;
    } else if (const auto holding = HoldingOf(reward, GetMissionIDItems(mission->missionid).large)) {
      // `gathered` runs parallel to the rewards by index, and places past its end count as 0. With
      // 90 held of 99 and a reward of 5, 95 fits; with 5 more gathered, 100 doesn't.
      const int64_t added = reward.num + (i < gathered.size() ? gathered[i] : 0);
      if (holding->num + added > holding->max) own = WhenOver(reward.type);
    }
    // Too much money is told even to those who lack a guild.
    const bool isTold = own == StackOverState::WarnReceivable && state != StackOverState::Over;
    state = isTold ? own : std::max(state, own);
  }
  return state;
}

// True for a null mission, unlike GetStackOverState, which answers Over for it. Otherwise only a
// guild experience reward without a guild makes it false.
bool MissionManager::IsReceivableUserGuildExpPoint(const proto::UserMissionInfo* mission) {
  return !mission || GuildManager::isGuildJoined() ||
         std::ranges::count(mission->rewards, RewardType::UserGuildExpPoint, &cache::RewardSimple::type) == 0;
}
