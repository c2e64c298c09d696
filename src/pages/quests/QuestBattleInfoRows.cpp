/*
 * Fills the small rows of the quest page: a before and after pair of numbers, and a goal with its
 * star and reward.
 */
#include "pages/quests/QuestBattleInfoRows.h"

#include "data/tables/BattleTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsItem.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(StaminaUIElements, txt_Before, txt_After)
COMPONENT_FIELDS(QuestGoalRow, StarOn, txt_Goal, cmp_Reward, txt_Num, GetIcon)

void StaminaUIElements::Show(int32_t before, int32_t after) {
  // Zero is still written as a number; callers pass -1 to get the dash.
  const auto words = [](int32_t number) { return number < 0 ? Words("story_detail", 12) : std::to_string(number); };
  SetText(txt_Before, words(before));
  SetText(txt_After, words(after));
}

void QuestGoalRow::Show(int32_t subgoalid, bool isReached, const cache::RewardSimple& reward) {
  const auto goal = BattleSubgoalContainer::Find(subgoalid);
  Object().SetActive(goal);
  // The texts keep their old content here, which the inactive object hides.
  if (!goal) return;
  // The calls below are written ::Show because the member Show hides the free function.
  SetText(txt_Goal, goal->name);
  ::Show(StarOn, isReached);
  ::Show(GetIcon, isReached);
  ::Show(cmp_Reward, reward.num > 0);
  SetText(txt_Num, reward.num > 0 ? "×" + std::to_string(reward.num) : "");
  if (reward.num <= 0) return;
  cmp_Reward->SetRewardIcon(reward);
  if (cmp_Reward->num) cmp_Reward->num->SetVisble(false); // it stands beside the icon
}
