/*
 * Fills the first page of the battle results with the story's goals, the rewards and the rate for
 * an event boss, then plays it. Setup writes the contents from the battle, the story tables and
 * the reward manager. Play starts the panel's tween and a task that waits for it, opens the list
 * of rewards and then has the reward manager show converted experience. isPlaying covers both the
 * tween and the task.
 */
#include "battle/result/InGameBattleResult01.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameMediator.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "game/rewards/RewardManager.h"
#include "game/story/StoryManager.h"
#include "records/player/Story.h"
#include "settings/FeatureSettings.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconDetails.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameBattleResultSubGoal, img_ClearIcon, txt_Condition, go_Icon, cmp_Reward, txt_Num, go_Check,
                 spr_clearIcon)
COMPONENT_FIELDS(InGameBattleResultDropItem, lst_DropList, txt_MoneyNum, img_MoneyIcon, dropListItemScrollRow)
COMPONENT_FIELDS(InGameBattleResult01, go_ClearList, go_ClearListText, cmp_DropItem, go_BossDamageRate, txt_Rate)

using Rewards = std::vector<cache::RewardSimple>;

namespace {

const std::string tapOnPage = "BLOCKER"; // as a tap beside the rewards does

} // namespace

// A goal

void InGameBattleResultSubGoal::Setup(int32_t subgoalid, bool isCleared, const cache::RewardSimple* reward) {
  const auto row = BattleSubgoalContainer::Find(subgoalid);
  // A goal without a row in the table hides its whole line.
  Object().SetActive(bool(row));
  if (!row) return;
  const size_t look = isCleared ? 1 : 0;
  // When the list of pictures is too short, the icon keeps the one it has.
  if (look < spr_clearIcon.size()) SetSprite(img_ClearIcon, spr_clearIcon[look]);
  Show(img_ClearIcon);
  SetText(txt_Condition, row->name);
  Show(go_Icon, reward != nullptr);
  // The tick belongs to the reward: a cleared goal without one shows only its clear icon.
  Show(go_Check, reward && isCleared);
  if (!reward) return;
  cmp_Reward->SetRewardIcon(*reward);
  if (FeatureEx::IsFix(Feature::Type::InGameFixSubGoalLongButton)) {
    IconDetails::SetTouch(*cmp_Reward, tapOnPage, 0, QuestDropListItem::DetailEventOf(reward->type));
  }
  SetNumber(txt_Num, reward->num);
}

void InGameBattleResultSubGoal::SetupNoneSubGoal() {
  // An earlier Setup may have hidden this line, so it is switched on again.
  Object().SetActive(true);
  SetText(txt_Condition, Words("ingame_result", 4));
  Hide(img_ClearIcon);
  Hide(go_Icon);
  Hide(go_Check);
}

// What it brought

InGameBattleResultDropItem::Rewards InGameBattleResultDropItem::Collect(const ::Rewards& once,
                                                                        const ::Rewards& subGoals,
                                                                        const ::Rewards& drops) {
  using Label = QuestDropListItem::RewardLabel;
  // First-time and goal rewards come first and stay separate items, even when they are money. Only
  // drops are filtered and merged: experience is left out, and money goes into one sum instead of
  // the list.
  Rewards all;
  for (const auto& reward : once) all.items.emplace_back(reward, Label::Once);
  for (const auto& reward : subGoals) all.items.emplace_back(reward, Label::SubGoal);
  for (const auto& reward : drops) {
    const bool isExp =
        reward.type == RewardType::ExpUser || reward.type == RewardType::ExpChara || reward.type == RewardType::ExpCard;
    if (isExp) continue;
    if (reward.type == RewardType::Money) {
      all.money += reward.num;
      continue;
    }
    const RewardItem next(reward);
    // Two drops become one item when type, id and param1 agree and neither carries a label, so 2
    // and 3 of the same thing show as 5. The test for the label keeps drops apart from the
    // first-time and goal rewards above.
    const auto same = std::ranges::find_if(all.items, [&](const RewardItem& item) {
      return next.label == Label::None && item.label == Label::None && item.reward.type == reward.type &&
             item.reward.id == reward.id && item.reward.param1 == reward.param1;
    });
    if (same != all.items.end()) {
      same->reward.num += reward.num;
    } else {
      all.items.push_back(next);
    }
  }
  return all;
}

void InGameBattleResultDropItem::Setup() {
  const auto simple = [](const std::vector<cache::RewardCommon>& rewards) {
    ::Rewards converted;
    for (const auto& reward : rewards) converted.push_back(RewardManager::ConvertSimple(reward));
    return converted;
  };
  const RewardManager& manager = *RewardManager::instance();
  rewards_ =
      Collect(simple(manager.GetOnceRewards()), simple(manager.GetSubGoalRewards()), simple(manager.GetBtlRewards()));
  SetNumber(txt_MoneyNum, rewards_.money);
  LoadSupportUtility::LoadMoneySprite(Object().GetOrAdd<AssetLoader>(), *img_MoneyIcon, RewardType::Money);
  const int count = int(rewards_.items.size());
  // Scrolling starts when the items exceed the rows that fit: with 5 in a row and 2 rows, 10 items
  // stay still and 11 scroll.
  lst_DropList->vertical = count > lst_DropList->settings.constraintCount * dropListItemScrollRow;
  using enum QuestDropListItem::Touch;
  const bool isTold = FeatureEx::IsFix(Feature::Type::InGameFixDropItemLongButton);
  QuestDropListItem::Fill(lst_DropList, rewards_.items, isTold ? Long : None, !isOpen_, tapOnPage);
}

engine::Task<> InGameBattleResultDropItem::DoPlay() {
  co_await QuestDropListItem::DoPlayDropListOpen(*lst_DropList);
  // Set after the opening has played to its end, so a later Setup fills the list as one that is
  // already open.
  isOpen_ = true;
}

// The page

void InGameBattleResult01::Setup() {
  SetupSubGoal();
  cmp_DropItem->Setup();
  SetupBossDamageRate();
}

void InGameBattleResult01::SetupSubGoal() {
  const InGameManager* battle = InGameMediator::manager();
  const InGamePlayer* self = battle ? battle->entities->self() : nullptr;
  const bool isWon = self && self->result() == GameResult::Win;
  const int32_t storyId = StoryManager::instance()->storyId;
  const auto story = StoryContainer::Find(storyId);
  Show(go_ClearList, isWon);
  Show(go_ClearListText, isWon && story);
  // Past this point the battle surely exists, because isWon needs a player from it. The samples
  // below are read on that ground.
  if (!isWon) return;

  const auto record = StoryManager::GetStory(storyId);
  // One bit for each goal, the lowest for the first: 5 means that the first and third are reached.
  // Without a record none is.
  const int32_t reached = record ? record->subgoal_flag : 0;
  const auto& samples = battle->battleResultData.subgoalSamples;
  const std::array ids{story ? story->subgoalid1 : 0, story ? story->subgoalid2 : 0, story ? story->subgoalid3 : 0};
  const bool hasGoals = std::ranges::any_of(ids, [](int32_t id) { return bool(BattleSubgoalContainer::Find(id)); });
  for (size_t i = 0; i < std::min(go_ClearList->ChildCount(), ids.size()); i++) {
    auto* row = go_ClearList->Child(i).Get<InGameBattleResultSubGoal>();
    if (!row) continue;
    // When none of the ids has a row, the middle of the three lines says so. The other lines go
    // through Setup, which hides them.
    if (!hasGoals && i == ids.size() / 2) {
      row->SetupNoneSubGoal();
    } else {
      // Rewards are matched to goals by position; a goal beyond the end of the samples gets none.
      row->Setup(ids[i], (reached >> i & 1) != 0, i < samples.size() ? &samples[i] : nullptr);
    }
  }
}

void InGameBattleResult01::SetupBossDamageRate() {
  const InGameManager* battle = InGameMediator::manager();
  const InGamePlayer* self = battle ? battle->entities->self() : nullptr;
  const bool isShown = self && battle->workerType == WorkerType::EventBoss;
  Show(go_BossDamageRate, isShown);
  // The value counts in tenths, so 456 becomes 45.6. The conversion to double keeps the decimal
  // place.
  if (isShown) SetText(txt_Rate, Words("ingame_result_event_boss", 1, double(self->resultInfo.bossHpPer) / 10));
}

void InGameBattleResult01::Play(bool isShown) {
  // The panel's tween has to start first, as the task below waits for it to end. Hiding starts no
  // task.
  InGameBattleResultPanel::Play(isShown);
  if (isShown) showing_ = StartTask(DoPlayShow());
}

bool InGameBattleResult01::isPlaying() const {
  // The tween ends before the list opens, so the tween alone would report the end too early.
  return IsPlayingTween() || showing_.IsRunning();
}

engine::Task<> InGameBattleResult01::DoPlayShow() {
  co_await engine::Until([this] { return !IsPlayingTween(); });
  co_await cmp_DropItem->DoPlay();
  RewardManager::instance()->ShowConvertExpMoney(false, {});
}
