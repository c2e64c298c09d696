/*
 * Fills the page with the battle's summed experience, the deck and the player's rank gauge. Setup
 * writes the sums first, then turns the way from the former experience to the present one into
 * steps and hands them to the task DoPlayPlayerLv. Hurry only sets a flag, which that task reads
 * before each frame, so a hurried gauge still ends through the same last lines as a finished one.
 */
#include "battle/result/InGameBattleResult02.h"

#include "battle/result/InGameBattleResultDeck.h"
#include "battle/screen/InGameGaugeAnim.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/UserTables.h"
#include "engine/device/Clock.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameBattleResult02, go_PlayerEXP, go_CharaEXP, go_CPEXP, img_PlayerLvGauge, txt_PlayerLvNum,
                 txt_PlayerLvNextNum, playerLvGaugeAnimTime, cmp_Deck)

using ExpSteps::Progress;

namespace {

// A rank without a row gives -1, which tells the step functions where the table ends.
int32_t TotalExpOf(int32_t rank) {
  const auto row = UserRankContainer::Find(rank);
  return row ? row->totalExp : -1;
}

int32_t RankMax() {
  const int32_t told = UserManager::instance()->rankMaxInfo.user_rank_max;
  return told > 0 ? told : std::numeric_limits<int32_t>::max(); // then the table ends it
}

void ShowSum(const engine::Ref<engine::SceneObject>& line, RewardType type) {
  int64_t sum = 0;
  for (const auto& reward : RewardManager::instance()->GetBtlRewards()) {
    if (reward.type == type) sum += reward.num;
  }
  const engine::SceneObject* number = line ? line->FindChild("Num") : nullptr;
  if (number) SetNumber(number->Get<TextEx>(), sum);
}

} // namespace

void InGameBattleResult02::Setup() {
  ShowExp();
  cmp_Deck->Setup();

  const auto status = DiffResultDataManagerGen::Current().user_status();
  if (!status) return;
  // Asked for only while it is negative, so a second Setup starts the gauge from the same
  // experience as the first.
  if (prevPlayerExp_ < 0) prevPlayerExp_ = UserManager::instance()->UpdatePrevPlayerExp();
  const auto before = UserManager::GetUserRank(prevPlayerExp_);
  const Progress now{status->rank, status->total_exp};
  // If no rank is found for the former experience, start and end are the same.
  const Progress from = before ? Progress{before->key, prevPlayerExp_} : now;
  // The flag has to be cleared before the new task starts, or an earlier Hurry would skip its
  // motion too. The old task is stopped so that two don't write to one gauge.
  isSkipped_ = false;
  playingGauge_.Stop();
  playingGauge_ = StartTask(DoPlayPlayerLv(ExpSteps::Between(from, now, RankMax(), TotalExpOf), now));
}

void InGameBattleResult02::ShowExp() {
  ShowSum(go_PlayerEXP, RewardType::ExpUser);
  ShowSum(go_CharaEXP, RewardType::ExpCard);
  ShowSum(go_CPEXP, RewardType::ExpChara);
}

void InGameBattleResult02::ShowRank(int32_t rank, float rate, int32_t missing) {
  InGameGaugeImage::SetRate(*img_PlayerLvGauge, rate);
  SetNumber(txt_PlayerLvNum, rank);
  SetNumber(txt_PlayerLvNextNum, missing);
}

engine::Task<> InGameBattleResult02::DoPlayPlayerLv(std::vector<ExpSteps::Step> steps, Progress end) {
  for (const ExpSteps::Step& step : steps) {
    const float seconds = playerLvGaugeAnimTime;
    for (float time = 0; time < seconds && !isSkipped_; time += engine::Clock::Current().FrameTime()) {
      const float rate = std::lerp(step.from, step.to, time / seconds);
      // With levelExp 200 and a rate of 0.5, 100 are still missing.
      ShowRank(step.level, rate, int32_t((1 - rate) * float(step.levelExp)));
      co_await engine::NextFrame();
    }
  }
  // At the highest rank next is -1, so the difference is negative and 0 is shown. Otherwise, with
  // 500 needed and 420 reached, it is 80.
  const int32_t next = end.level < RankMax() ? TotalExpOf(end.level + 1) : -1;
  ShowRank(end.level, ExpSteps::RateOf(end, RankMax(), TotalExpOf), std::max(next - end.exp, 0));
}

bool InGameBattleResult02::isPlaying() const {
  return IsPlayingTween() || cmp_Deck->isPlaying();
}

void InGameBattleResult02::Hurry() {
  isSkipped_ = true;
  cmp_Deck->SkipGaugeAnim();
}
