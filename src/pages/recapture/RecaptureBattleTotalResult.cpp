/*
 * Leads the player through the closing screens: the title, then place and rewards if the result
 * has a ranking, then the gauge. OnInitialize takes the result and fills texts and pictures first;
 * OnPageStart then starts one task, Tell, which shows and hides the screens in turn. Tell halts on
 * isTapped_, which OnEvent sets on a "Next" event. The stored result is reset after the last tap,
 * just before the page posts its way back.
 */
#include "pages/recapture/RecaptureBattleTotalResult.h"

#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/rewards/RewardManager.h"
#include "pages/recapture/RecaptureBattleRateGauge.h"
#include "records/data/Guilds.h"
#include "records/player/Battles.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/RewardIcons.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicList.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleTotalResult, img_Background, go_Tween01, go_Tween02, go_Tween03, img_EventLogo,
                 txt_GuildName, txt_Rank, txt_TotalScore, txt_RankingNum, lst_RewardList, cmp_Gauge, t_EffectBase1,
                 logoEffect, defalut_bg_id, gaugeAnimeTime)

engine::Task<> RecaptureBattleTotalResult::OnInitialize(PageEvent&) {
  // The page shares in the result, so it can still read it when the record lets go of its own
  // pointer.
  result_ = Guilds().recaptureBattleResult;
  for (const auto& screen : {go_Tween02, go_Tween03}) Hide(screen);
  if (result_) Fill();
  LoadPictures();
  return {};
}

void RecaptureBattleTotalResult::Fill() {
  const auto guild = GuildManager::guild();
  SetWritten(txt_GuildName, guild ? guild->cache_guild_name : "");
  SetNumber(txt_Rank, result_->trade_rank);
  // Without a ranking, score, place and rewards stay unfilled; Tell leaves their screen out on the
  // same condition.
  if (result_->ranking_result_info.empty()) return;
  const proto::RankingResultInfo& ranking = result_->ranking_result_info[0];
  SetNumber(txt_TotalScore, ranking.score_point);
  SetNumber(txt_RankingNum, ranking.rank);
  std::vector<cache::RewardSimple> rewards;
  for (const cache::RewardCommon& reward : ranking.rewards) rewards.push_back(RewardManager::ConvertSimple(reward));
  ShowRewardIcons(lst_RewardList, rewards);
}

void RecaptureBattleTotalResult::LoadPictures() {
  // No result counts as event 0, which takes the default background and loads no logo.
  const int32_t event = result_ ? result_->imageid : 0;
  ShowPicture(img_Background, event > 0 ? LoadSupportUtility::GetRecaptureBattleResultBGPath(event)
                                        : LoadSupportUtility::GetBackGroundAssetPath(defalut_bg_id));
  if (event > 0) ShowPicture(img_EventLogo, AssetPath(LoadSupportUtility::GetRecaptureBattleBanner(event)));
}

void RecaptureBattleTotalResult::OnPageStart() {
  if (std::exchange(isTold_, true)) return; // back from the details of a reward
  // The hold is a member, so the bars stay hidden beyond this call.
  barsHidden_ = HideMenuBars();
  StartTask(Tell());
}

// Without a place the second screen is left out.
engine::Task<> RecaptureBattleTotalResult::Tell() {
  // The effect and "01InFont" run alongside; only the overlay's motion is waited for before a tap
  // counts.
  StartTask(PlayFrontEffect(logoEffect, t_EffectBase1));
  ::PlayTweenGroup(go_Tween01, "01InFont");
  co_await Play(go_Tween01, "01InOverlay");
  co_await Tapped();
  co_await Play(go_Tween01, "01Out");
  Hide(go_Tween01);

  if (result_ && !result_->ranking_result_info.empty()) {
    co_await Play(go_Tween02, "02In");
    ::PlayTweenGroup(go_Tween02, "Touch");
    co_await Tapped();
    co_await Play(go_Tween02, "02Out");
    Hide(go_Tween02);
  }
  Show(go_Tween03);
  MarkRanks();
  co_await Play(go_Tween03, "03In");
  co_await FillGauge();
  ::PlayTweenGroup(go_Tween03, "03LastTouch");
  co_await Tapped();
  Guilds().ResetRecaptureBattleResult();
  PostEvent("[BACK]");
}

engine::Task<> RecaptureBattleTotalResult::Play(engine::Ref<engine::SceneObject> screen, std::string motion) {
  Show(screen);
  co_await PlayToEnd(TweenGroup::Find(screen.Get(), motion));
}

// The gauge knows its marks once it is there.
void RecaptureBattleTotalResult::MarkRanks() {
  std::vector<int32_t> gauges;
  // The marks come from the trade infos, not from the result. Without a result the gauge stays at
  // the 0 set here, since FillGauge returns at once.
  for (const auto& rank : Guilds().staminaTradeInfos) gauges.push_back(rank->total_gauge);
  cmp_Gauge->Initialize(gauges);
  cmp_Gauge->Set(0);
}

engine::Task<> RecaptureBattleTotalResult::FillGauge() {
  if (!result_) co_return;
  // The gauge takes tenths and the cast drops the rest: a total of 457 at half the time gives 228,
  // shown as 22.8.
  const auto show = [this](float share) { cmp_Gauge->Set(float(int32_t(float(result_->total_gauge) * share)) / 10); };
  // With a gaugeAnimeTime of 0 the loop is skipped, so nothing is divided by it.
  for (float passed = 0; passed < gaugeAnimeTime; passed += engine::Clock::Current().FrameTime()) {
    show(passed / gaugeAnimeTime);
    co_await engine::NextFrame();
  }
  // The loop ends before it has shown the whole share, so the exact total is set here.
  show(1);
}

engine::Task<> RecaptureBattleTotalResult::Tapped() {
  // Cleared first, so a tap made during a motion doesn't skip the next screen.
  isTapped_ = false;
  co_await engine::Until([this] { return isTapped_; });
}

bool RecaptureBattleTotalResult::OnEvent(PageEvent& ev) {
  if (ev.name != "Next") return Page::OnEvent(ev);
  isTapped_ = true;
  return true;
}
