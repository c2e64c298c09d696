/*
 * Declares the panel's widgets in small groups and a list row for one reward. UpdateUI is the way
 * in to redraw the panel, and the private Show methods each take one location record. They are
 * const, so they can write to the widgets but can't change the panel's own fields. Besides widgets
 * the panel keeps only state_ itself.
 */
#pragma once

#include <vector>

#include "game/recapture/RecaptureBattleInfoEx.h"
#include "pages/recapture/RecaptureBattlePanel.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageEvent.h"

// The panel of the chosen place: who holds it, what it brings, or why it is locked.
class RecaptureBattleStageInfo : public RecaptureBattlePanel {
 public:
  using Words = engine::Ref<engine::Text>;
  using Part = engine::Ref<engine::SceneObject>;

  struct BossGroup {
    Part go_Obj, go_TypeLabel;
    Words txt_Power;
    Part go_BossWindow;
    engine::Ref<ImageEx> img_BossImage;
    DESCRIBED_IN_SOURCE(BossGroup)
  };
  struct EnemyGroup {
    Part go_Obj, go_TypeLabel;
    Words txt_Power;
    DESCRIBED_IN_SOURCE(EnemyGroup)
  };
  struct LockGroup {
    Part go_Obj;
    std::vector<Words> txt_text; // conditions, and the time
    DESCRIBED_IN_SOURCE(LockGroup)
  };
  struct DetailGroup {
    Part go_Obj;
    engine::Ref<ImageEx> img_BonusElement;
    Words txt_Place;
    DESCRIBED_IN_SOURCE(DetailGroup)
  };
  struct RewardGroup {
    Words txt_Title;
    engine::Ref<DynamicList> lst_RewardList;
    std::vector<Words> txt_Bonuss;
    Part go_Reward, go_AgainReward;
    DESCRIBED_IN_SOURCE(RewardGroup)
  };

  Words txt_StageName;
  BossGroup grp_Boss;
  EnemyGroup grp_Enemy;
  LockGroup grp_Lock;
  DetailGroup grp_Detail;
  RewardGroup grp_Reward;
  engine::Ref<ButtonEx> btn_DetailButton, btn_DropButton, btn_EditButton, btn_LogButton;
  Part go_EnemyList;
  engine::Ref<DynamicList> lst_EnemyList;
  Part go_Window;
  engine::Ref<RawImageEx> img_Stage;
  Part go_GaugeInfo;
  Words txt_GaugeInfo;

  void UpdateUI();
  // True means the event is dealt with here and goes no further. On false RecaptureBattleTop lets
  // the event go on to its own page handling, after adding what to play for "ToDeckBuildTop".
  bool OnEvent(PageEvent& ev) const; // fills the events that lead on from here

  COMPONENT_CLASS(RecaptureBattleStageInfo, RecaptureBattlePanel)

 private:
  using Location = proto::RecaptureBattleLocationInfo;

  void ShowRewards(const Location& location) const;
  void ShowPlace(const Location& location) const;
  void ShowLock(const Location& location) const;
  void ShowEnemies(const Location& location) const;

  // Starts as Locked, so until a location has been read the panel doesn't pass for an open one.
  RecaptureBattleLocationInfoEx::State state_ = RecaptureBattleLocationInfoEx::Locked;
};

// What taking the chosen place brings, or beating its enemies once more.
class RecaptureBattleTopRewardListItem : public FilledListItem {
 public:
  engine::Ref<TemplateLinker> lnk_Itemicon;

  void Show(const cache::RewardSimple& reward);

  COMPONENT_CLASS(RecaptureBattleTopRewardListItem, FilledListItem)
};
