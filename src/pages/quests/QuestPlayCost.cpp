/*
 * Reckons what a play of a stage takes, how much of it the player holds and how many plays are
 * left. Of tests for a tower, a boss and a grow stage in that order, and falls back to ordinary
 * stamina. The other methods use just the stored numbers, so a cost must be made anew after a play
 * or a purchase.
 */
#include "pages/quests/QuestPlayCost.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "game/home/UserManager.h"
#include "game/story/StoryUtility.h"
#include "records/player/ServerConst.h"

QuestPlayCost QuestPlayCost::Of(const StoryRow& story) {
  const UserManager& user = *UserManager::instance();
  QuestPlayCost cost;
  if (StoryId::IsTower(story.key)) {
    const auto* constants = ServerConstants();
    cost.type = StaminaType::Tower;
    cost.hold = user.towerQuestStamina();
    // Without the constants a play counts as free.
    cost.use = constants ? constants->story_tower_stamina_use : 0;
  } else if (story.bossType != BossType::None) {
    cost.type = StaminaType::EventBoss;
    cost.isVeryHard = story.bossType == BossType::VeryHard;
    cost.hold = int32_t(user.GetMoney(RewardType::MoneyEventBossTicket, StoryId::LargeId(story.key)));
    cost.use = StoryManager::GetUseBossTicketNum(story.key, story.bossType);
  } else if (StoryId::IsGrow(story.key)) {
    cost.type = StaminaType::Grow;
    cost.hold = StoryManager::GetStoryGrowRemainPlayCount(StoryId::BookId(story.key));
    cost.use = 1;
  } else {
    cost.hold = user.stamina();
    cost.use = StoryUtility::GetUseStamina(story);
  }
  if (cost.isVeryHard) {
    cost.playsLeft = StoryManager::GetStoryPlayCount(LimitedPointType::EventBossVeryHardModePlay, story.key).first;
  } else if (StoryId::IsStoryHard(story.key) || StoryId::IsEventHard(story.key)) {
    cost.playsLeft = StoryManager::GetStoryPlayCount(LimitedPointType::StoryHardModePlay, story.key).first;
  }
  return cost;
}

std::string_view QuestPlayCost::ButtonEvent() const {
  // The limit comes before the price: with neither plays nor stamina left, the answer is
  // "NoRemainPoint".
  if (playsLeft && *playsLeft < 1) return "NoRemainPoint";
  return After(1) >= 0 ? "Play" : "NoPoint";
}

int32_t QuestPlayCost::FirstSkipCount(int32_t skipMax) const {
  if (!CanPlay(1) || !CanBeSkipped() || type == StaminaType::EventBoss) return 1;
  int32_t count = 1;
  if (playsLeft) {
    // With 3 plays left, 25 held and 10 used for each, this gives min(3, 2) = 2. A use of 0 can't
    // be divided by, so then the plays alone count.
    count = use > 0 ? std::min(*playsLeft, hold / use) : *playsLeft;
  } else if (type == StaminaType::Grow) {
    count = hold;
  }
  // The inner max keeps the upper bound at 1 or more, as std::clamp needs bounds in order.
  return std::clamp(count, 1, std::max(1, skipMax));
}
