/*
 * Turns the ranks that a character has gained into a list of rewards for one dialog. AddRewards
 * walks over the ranks, Add sorts their benefits by kind, and AddReward adapts real rewards and
 * merges the status items. The list grows over several calls until Open hands it on or
 * ClearRewards drops it. Add and AddReward work for the character of the latest AddRewards call,
 * which is kept in charaid_.
 */
#include "game/characters/CharaRankBenefitRewards.h"

#include <algorithm>

#include "data/player/PlayerFinders.h"
#include "data/tables/ItemTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "game/home/UserTitleId.h"
#include "records/player/Cards.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/PageManager.h"

namespace {

// The item that raises a value of a character's cards; null for all other rewards.
Found<ItemRow> StatusItem(const cache::RewardCommon& reward) {
  const auto item = reward.type == RewardType::Item ? ItemContainer::Find(reward.id) : nullptr;
  return ItemContainerEx::IsCharaStatusUp(item) ? item : nullptr;
}

// What has no reward of its own: story, voices and profile are named by these ids.
int32_t ToNoneRewardItemId(CharaRankBenefitType type) {
  // A type of value 7, for example, gives 7 * 10 - 50 = 20.
  return static_cast<int32_t>(type) * 10 - 50;
}

} // namespace

void CharaRankBenefitRewards::AddRewards(int32_t charaid, int32_t prevCpRank) {
  // Set before the loop, since Add and AddReward take the character from here and not from a
  // parameter.
  charaid_ = charaid;
  const auto character = UserCharaInfoEx::GetCharaInfo(charaid);
  if (!character) return;
  // The previous rank itself is left out: from rank 3 to rank 5 the benefits of 4 and 5 are
  // collected. If the rank hasn't risen, nothing is added.
  for (int32_t rank = prevCpRank + 1; rank <= character->chara_rank; rank++) {
    const auto row = CharaRankBenefitContainer::Find(rank);
    if (!row) continue;
    for (const auto& [type, name, icon] : CharaRankBenefitContainerEx::BenefitsOf(*row)) Add(type, name, icon);
  }
}

void CharaRankBenefitRewards::Add(CharaRankBenefitType type, const std::string& indexName, int32_t iconId) {
  if (type == CharaRankBenefitType::Reward) {
    if (const auto reward = CharaRankRewardContainer::Find(indexName)) AddReward(*reward);
    return;
  }
  if (type == CharaRankBenefitType::None) return;
  if (type == CharaRankBenefitType::Story) {
    const auto chara = CharaContainer::Find(charaid_);
    // The story is announced only if the character has one and its book is within its schedule;
    // otherwise the benefit is dropped without an entry.
    const bool isThere =
        chara && chara->hasStory && StoryUtility::IsScheduleAvailableForBookId(StoryId::CharaBookId(charaid_));
    if (!isThere) return;
  }
  charaRankOpenRewards_.push_back({.id = ToNoneRewardItemId(type), .param1 = charaid_, .param2 = iconId});
}

void CharaRankBenefitRewards::AddReward(const CharaRankRewardRow& row) {
  cache::RewardCommon reward{.type = row.reward_type,
                             .id = row.reward_id,
                             .num = row.reward_num,
                             .param1 = row.reward_param1,
                             .param2 = row.reward_param2,
                             .param3 = row.reward_param3};
  if (reward.type == RewardType::UserTitleWithChara) {
    // The title depends on the character as well, so the id from the table is replaced by one made
    // of both.
    reward.id = UserTitleId::OfCharaBenefit(charaid_, reward.id);
    reward.num = 0;
  }
  if (const auto item = StatusItem(reward)) {
    // Those of one kind are added up.
    const auto same = std::ranges::find_if(charaRankOpenRewards_, [&](const auto& other) {
      const auto otherItem = StatusItem(other);
      // The character is compared too, because the list may still hold entries that an earlier
      // AddRewards call made for another one.
      return otherItem && otherItem->type == item->type && other.param1 == charaid_;
    });
    if (same != charaRankOpenRewards_.end()) {
      // param2 holds the sum: items worth 10 and 20 become one entry with 30, which keeps the id
      // of the first item.
      same->param2 += item->value1;
      return;
    }
    reward.num = 0;
    reward.param1 = charaid_;
    reward.param2 = item->value1;
  }
  charaRankOpenRewards_.push_back(reward);
}

void CharaRankBenefitRewards::Open(const engine::Callback<void()>& onComplete) {
  // With an empty list onComplete isn't called, so a caller who has to go on in any case asks
  // canOpen first.
  if (!canOpen()) return;
  // The exchange empties the list while handing it over, so a second call finds nothing to show.
  PageManager::instance()->OpenSystemRewardAuto(Words("chara_rank_benefit_rewards", 2),
                                                std::exchange(charaRankOpenRewards_, {}), onComplete,
                                                Words("chara_rank_benefit_rewards", 1));
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.openWindow);
}
