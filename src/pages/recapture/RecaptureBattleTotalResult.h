#pragma once

#include <string>

#include "engine/base/Hold.h"
#include "ui/navigation/Page.h"

class RecaptureBattleRateGauge;
namespace proto {
struct GuildRecaptureBattleResult;
}

// How the event has ended for the player's guild: its name, its place among all guilds with what that brings, and how
// bright the town has become. A tap leads on, the last one back to the guild.
class RecaptureBattleTotalResult : public Page {
 public:
  engine::Ref<ImageEx> img_Background;
  engine::Ref<engine::SceneObject> go_Tween01; // the title
  engine::Ref<engine::SceneObject> go_Tween02; // the place
  engine::Ref<engine::SceneObject> go_Tween03; // the town
  engine::Ref<ImageEx> img_EventLogo;
  engine::Ref<engine::Text> txt_GuildName;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_TotalScore;
  engine::Ref<engine::Text> txt_RankingNum;
  engine::Ref<DynamicList> lst_RewardList;
  engine::Ref<RecaptureBattleRateGauge> cmp_Gauge;
  engine::Ref<engine::SceneObject> t_EffectBase1;
  std::string logoEffect;
  int32_t defalut_bg_id = 300000201; // behind an event without pictures
  float gaugeAnimeTime = 3;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleTotalResult, Page)

 private:
  void Fill();
  void LoadPictures();
  engine::Task<> Tell();
  engine::Task<> Play(engine::Ref<engine::SceneObject> screen, std::string motion);
  void MarkRanks();
  engine::Task<> FillGauge();
  engine::Task<> Tapped();

  std::shared_ptr<const proto::GuildRecaptureBattleResult> result_;
  engine::Hold barsHidden_;
  bool isTold_ = false; // it is being told, at least
  bool isTapped_ = false;
};
