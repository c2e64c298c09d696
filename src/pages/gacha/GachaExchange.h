#pragma once

#include "game/gacha/GachaManager.h"
#include "pages/gacha/GachaPointPage.h"

class Icon;

// What the medals of the selected gacha are worth. Who gets somebody new sees them come.
class GachaExchange : public GachaPointPage {
 public:
  engine::Ref<DynamicList> lst_Lineup;
  engine::Ref<engine::SceneObject> go_Schedule;
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<ImageEx> cmp_PointIcon;
  engine::Ref<engine::Text> txt_PointNum;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(GachaExchange, GachaPointPage)

 private:
  void ShowPoints();
  void ReopenCard();
  void ShowNewCard();
  bool Exchange(PageEvent& ev);
  void ShowCard(PageEvent& ev);
  void ShowAttention();
  void ShowHowToGet();

  bool isMoviePaused_ = false; // the scene of who comes has the stage
};

// One of them. A key for a card's limit break is shown as that card.
class GachaExchangeItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<ImageEx> img_PointIcon;
  engine::Ref<Icon> cmp_ItemIcon;
  engine::Ref<ImageEx> img_CharaImage;
  engine::Ref<LongDownableButton> btn_CharaImage;
  engine::Ref<engine::SceneObject> go_Rarity;
  std::vector<engine::Ref<engine::SceneObject>> go_Stars;
  engine::Ref<engine::SceneObject> go_Badge;
  engine::Ref<Switcher> swt_GetStatus; // the player has the card
  engine::Ref<engine::SceneObject> go_Remain;
  engine::Ref<engine::Text> txt_RemainNum;
  engine::Ref<engine::SceneObject> go_SoldOut;

  void UpdateItem(int index, int x, int y) override;
  void UpdateData(int index);
  void HideBuyButton();

  // What it is called, and whom it brings or belongs to; 0 for other things.
  static std::string NameOf(const cache::RewardCommon& reward);
  static int32_t CardOf(const cache::RewardCommon& reward);

  COMPONENT_CLASS(GachaExchangeItem, DynamicListItemBase)

 private:
  void ShowReward(const cache::RewardCommon& reward);
};
