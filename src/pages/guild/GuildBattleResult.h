#pragma once

#include "ui/navigation/Page.h"

// What a team has done to the guild's boss.
class GuildBattleResult : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_Damage;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<engine::Text> txt_Hp;
  engine::Ref<engine::Slider> sld_HpBefore; // behind the other one: what the team has taken
  engine::Ref<engine::Slider> sld_HpGauge;
  engine::Ref<engine::Text> txt_Score;
  engine::Ref<engine::Text> txt_TotalScore;
  engine::Ref<engine::Text> txt_GuildScore;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;

  COMPONENT_CLASS(GuildBattleResult, Page)

 private:
  engine::Task<> SinkGauge();

  float before_ = 0, after_ = 0; // shares of the boss's life
};
