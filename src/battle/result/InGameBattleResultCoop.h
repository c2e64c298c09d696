#pragma once

#include <cstdint>
#include <vector>

#include "battle/result/InGameBattleResultPanel.h"
#include "engine/base/Callback.h"
#include "ui/lists/FilledList.h"

class CharaIcon;
class InGamePlayer;
class InGameStampBalloonTarget;

// One of those who fought together: who it is, and what the player has done for the others.
class InGameBattleResultCoopListItem : public FilledListItem {
 public:
  engine::Ref<CharaIcon> cmp_TmbChara;
  engine::Ref<TextEx> txt_UserName;
  engine::Ref<engine::SceneObject> go_Pt;     // the share in the attacks,
  engine::Ref<engine::SceneObject> go_Damage; // or the damage, where a boss can't be beaten
  engine::Ref<TextEx> txt_AttackPt;
  engine::Ref<TextEx> txt_DamagePt;
  engine::Ref<TextEx> txt_OfferPt;
  engine::Ref<engine::SceneObject> go_AttackTop; // nobody has done more
  engine::Ref<engine::SceneObject> go_OfferTop;
  engine::Ref<ImageEx> img_UserColor;
  engine::Ref<InGameStampBalloonTarget> cmp_StampBalloonTarget;

  void SetupPlayer(InGamePlayer& player);

  COMPONENT_CLASS(InGameBattleResultCoopListItem, FilledListItem)
};

// The result of a battle that several players fought together. For some time they may still send stamps and decide
// whether to go on.
class InGameBattleResultCoop : public InGameBattleResultPanel {
 public:
  engine::Ref<DynamicList> lst_Players;
  engine::Ref<engine::SceneObject> go_MessageStamp; // until the time is over
  engine::Ref<TextEx> txt_TextSec;
  float stampTimeMax = 30;                   // seconds, where the server doesn't tell when it ends
  engine::Ref<engine::SceneObject> go_Score; // where a boss can't be beaten
  engine::Ref<ImageEx> img_ScoreRankImage;
  engine::Ref<TextEx> txt_ScoreNum;

  engine::Callback<void(int32_t seconds)> onUpdateStampTime; // what is left, whenever it changes

  void Setup() override;
  void OnFrame() override;

  // The player's value is the highest of its side, and there is one.
  static bool IsTop(const std::vector<int32_t>& sameSide, int32_t own);

  COMPONENT_CLASS(InGameBattleResultCoop, InGameBattleResultPanel)

 private:
  void SetupScore();
  float StampTime() const;

  std::vector<engine::Ref<InGamePlayer>> players_; // of the own side
  float elapsed_ = -1;                             // seconds; below 0 until the first frame
  int32_t shownSeconds_ = -1;
};
