#include "shared/quests/CoopResults.h"

#include <algorithm>
#include <tuple>

#include "data/tables/GuildTables.h"
#include "game/quests/CoopManager.h"
#include "shared/icons/Icon.h"

namespace {

CoopResults::Rewards Sum(const std::vector<CoopResults::Game>& games, bool isBoost) {
  CoopResults::Rewards total;
  for (const CoopResults::Game& game : games) {
    for (const cache::RewardSimple& reward : CoopResults::RewardsOf(game)) {
      if ((reward.type == RewardType::GuildBattleBoost) != isBoost) continue;
      const auto same = std::ranges::find_if(total, [&](const cache::RewardSimple& one) {
        return one.type == reward.type && one.id == reward.id && one.type != RewardType::Rune;
      });
      same == total.end() ? total.push_back(reward) : void(same->num += reward.num);
    }
  }
  return total;
}

CoopResults::Rewards Join(const std::vector<CoopResults::Game>& games,
                          CoopResults::Rewards proto::CoopRewardInfo::*kind) {
  CoopResults::Rewards all;
  for (const CoopResults::Game& game : games) std::ranges::copy(game.received.reward.*kind, std::back_inserter(all));
  return all;
}

} // namespace

CoopResults::Rewards CoopResults::RewardsOf(const Game& game) {
  const proto::CoopRewardInfo& received = game.received.reward;
  Rewards rewards;
  for (const Rewards* some : {&received.once_rewards, &received.battle_rewards, &received.event_rewards}) {
    rewards.insert(rewards.end(), some->begin(), some->end());
  }
  // Experience for the characters has none.
  std::erase_if(
      rewards, [](const cache::RewardSimple& reward) { return Icon::GetSetupIconType(reward.type) == IconType::None; });
  return rewards;
}

CoopResults::Rewards CoopResults::GetOnceRewards() const {
  return Join(games, &proto::CoopRewardInfo::once_rewards);
}

CoopResults::Rewards CoopResults::GetRewards() const {
  return Join(games, &proto::CoopRewardInfo::battle_rewards);
}

std::optional<cache::RewardSimple> CoopResults::GetReward(size_t index) const {
  for (const Game& game : games) {
    Rewards rewards = game.received.reward.battle_rewards;
    std::ranges::stable_partition(
        rewards, [](const cache::RewardSimple& one) { return one.view_type != RewardViewType::RuneDisassemble; });
    if (index < rewards.size()) return rewards[index];
    index -= rewards.size();
  }
  return std::nullopt;
}

CoopResults::Rewards CoopResults::GetTotalRewards() const {
  return Sum(games, false);
}

CoopResults::Rewards CoopResults::GetTotalGuildBoostRewards() const {
  Rewards boosts = Sum(games, true);
  std::ranges::stable_sort(boosts, {}, [](const cache::RewardSimple& boost) {
    const auto row = GuildBoostContainer::Find(boost.id);
    return std::tuple(!row, row ? -int32_t(row->rarity) : 0, -boost.num);
  });
  return boosts;
}

bool CoopResults::IsForDamage(const Game& game) const {
  return CoopManager::ParseCoopId(coopid).type == CoopType::EventFloodInfinity && !game.received.damage_battle.empty();
}
