/*
 * Three pages show the enemies of one place: as part of a summary of the battle, as a plain list,
 * and as a list with one enemy drawn large. Each page has its own row class, whose Show receives
 * one enemy when the page fills its list. Only the boss page lets the player choose a row, and
 * that choice is kept in the manager, not here.
 */
#pragma once

#include <vector>

#include "records/data/GuildBattles.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

// Who holds the chosen place. Enemies stand with the bosses first; a long touch tells what they can do.

class RecaptureBattleInfoEnemyListItem : public FilledListItem {
 public:
  engine::Ref<TemplateLinker> lnk_IconLinker;

  void Show(const proto::EnemyInfo& enemy);

  COMPONENT_CLASS(RecaptureBattleInfoEnemyListItem, FilledListItem)
};

// All of them.
class RecaptureBattleEnemyDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<DynamicList> lst_List;
  engine::Ref<engine::Text> txt_Rank;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleEnemyDetail, Page)
};

class RecaptureBattleEnemyDetailListItem : public FilledListItem {
 public:
  engine::Ref<TemplateLinker> lnk_IconLinker;

  void Show(const proto::EnemyInfo& enemy);

  COMPONENT_CLASS(RecaptureBattleEnemyDetailListItem, FilledListItem)
};

// With the whole picture of one of them.
class RecaptureBattleBossDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<ImageEx> img_BossImage;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<engine::Text> txt_Hp;
  // Set to the share of health that is left, from 0 for none to 1 for full.
  engine::Ref<SliderEx> sld_HpGauge;
  engine::Ref<DynamicList> lst_List;
  engine::Ref<engine::Text> txt_Rank;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleBossDetail, Page)

 private:
  // Redraws everything but the list for the chosen enemy. enemies_ has to be filled first.
  void UpdateDetail();

  // Kept in the order of the rows, so the index in a row's event finds its enemy here. Sorting one
  // without the other would open the wrong enemy.
  std::vector<proto::EnemyInfo> enemies_;
};

class RecaptureBattleBossDetailListItem : public FilledListItem {
 public:
  engine::Ref<TemplateLinker> lnk_IconLinker;
  engine::Ref<LongDownableButton> btn_SelectButton;
  engine::Ref<engine::SceneObject> go_SelectFlame;

  void Show(const proto::EnemyInfo& enemy);

  COMPONENT_CLASS(RecaptureBattleBossDetailListItem, FilledListItem)
};

// What a battle there is like.
class RecaptureBattleInfo : public Page {
 public:
  engine::Ref<engine::Text> txt_TotalPowerNum;
  engine::Ref<DynamicList> lst_EnemyList;
  engine::Ref<DynamicList> lst_OfferList;
  // Shown only when the place has no offers to list.
  engine::Ref<engine::Text> txt_CEOOrderEmptyLabel;
  engine::Ref<ImageEx> img_BonusElement;
  engine::Ref<engine::Text> txt_Place;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<RawImageEx> img_Stage;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleInfo, Page)
};
