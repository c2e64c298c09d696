#pragma once

#include "ui/lists/DynamicListItemBase.h"
#include "ui/navigation/Page.h"

// Who holds the chosen place. Enemies stand with the bosses first; a long touch tells what they can do.

class RecaptureBattleInfoEnemyListItem : public DynamicListItemBase {
 public:
  engine::Ref<TemplateLinker> lnk_IconLinker;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleInfoEnemyListItem, DynamicListItemBase)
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

class RecaptureBattleEnemyDetailListItem : public DynamicListItemBase {
 public:
  engine::Ref<TemplateLinker> lnk_IconLinker;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleEnemyDetailListItem, DynamicListItemBase)
};

// With the whole picture of one of them.
class RecaptureBattleBossDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<ImageEx> img_BossImage;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_BossName;
  engine::Ref<engine::Text> txt_Hp;
  engine::Ref<SliderEx> sld_HpGauge;
  engine::Ref<DynamicList> lst_List;
  engine::Ref<engine::Text> txt_Rank;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleBossDetail, Page)

 private:
  void UpdateDetail();
};

class RecaptureBattleBossDetailListItem : public DynamicListItemBase {
 public:
  engine::Ref<TemplateLinker> lnk_IconLinker;
  engine::Ref<LongDownableButton> btn_SelectButton;
  engine::Ref<engine::SceneObject> go_SelectFlame;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(RecaptureBattleBossDetailListItem, DynamicListItemBase)
};

// What a battle there is like.
class RecaptureBattleInfo : public Page {
 public:
  engine::Ref<engine::Text> txt_TotalPowerNum;
  engine::Ref<DynamicList> lst_EnemyList;
  engine::Ref<DynamicList> lst_OfferList;
  engine::Ref<engine::Text> txt_CEOOrderEmptyLabel;
  engine::Ref<ImageEx> img_BonusElement;
  engine::Ref<engine::Text> txt_Place;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<RawImageEx> img_Stage;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(RecaptureBattleInfo, Page)
};
