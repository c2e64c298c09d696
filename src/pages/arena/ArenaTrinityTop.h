#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "pages/arena/ArenaVisit.h"

class Drumroll;

// The arena where three teams fight three others.
class ArenaTrinityTop : public ArenaVisit {
 public:
  engine::Ref<Drumroll> drm_CurrentRank;
  engine::Ref<engine::SceneObject> go_NewRecord;
  engine::Ref<engine::Text> txt_BestRank;
  std::vector<engine::Ref<TweenGroup>> twn_PrizePoints; // lanterns
  engine::Ref<ImageEx> img_PrizeItemIcon;               // what they bring
  engine::Ref<engine::Text> txt_PlayerNameText;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  std::vector<engine::Ref<engine::Text>> txt_PlayerTotalPowerNums; // of the teams that attack
  engine::Ref<engine::Text> txt_BattleCoinNum;
  engine::Ref<engine::Text> txt_TimeRewardNum;
  engine::Ref<engine::Text> txt_PlayCountNum;
  engine::Ref<engine::Text> txt_CoolTimeText;
  std::vector<engine::Color> colorCoolTimes; // they may fight, they rest
  engine::Ref<ButtonEx> btn_MatchingBtn;
  engine::Ref<ButtonEx> btn_DetailBtn;
  engine::Ref<DynamicList> lst_OpponentList;
  engine::Ref<engine::SceneObject> go_Summary; // in its place while a season is summed up
  // While their cards fight: the player, the opponent
  engine::Ref<engine::SceneObject> go_OverlayBattle;
  std::vector<engine::Ref<engine::Image>> img_Rankings;
  std::vector<engine::Ref<engine::Text>> txt_Ranks;
  std::vector<engine::Ref<engine::Text>> txt_VSNames;
  std::vector<engine::Ref<TemplateLinker>> lnk_VSNickNames; // two each
  std::vector<engine::Ref<engine::Sprite>> rankingLabels;   // of the first three places and of all others

  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaTrinityTop, ArenaVisit)

 protected:
  ArenaType arena() const override { return ArenaType::Trinity; }
  void UpdateDisplay() override;
  void UpdateTimes() override;
  ArenaLamps Lamps() const override;
  void RollRank(bool isRolling) override;
  void OpenTeams() override;

 private:
  void ShowPlayer();
  void ShowPrize(const proto::ArenaPointRewardInfo& points);
  void ShowBattle();
};
