/*
 * Declares the list row of a pass. Whoever fills the list calls ShowLineup for the row first and
 * may then call UpdateLineupRemainTime repeatedly; the private methods run inside ShowLineup and
 * rely on the lineup that it stored.
 */
#pragma once

#include "game/shops/PurchaseShopManager.h"
#include "ui/lists/FilledList.h"

// A pass that the player may still have. New ones aren't sold any more.
class PurchaseShopNormalPassListItem : public FilledListItem {
 public:
  // Kept past ShowLineup, since the later time updates read it. It may be empty, and
  // UpdateLineupRemainTime then does nothing.
  PurchaseShopManager::Lineup lineupData;

  engine::Ref<engine::Text> txt_PassItemName;
  engine::Ref<RawImageEx> img_PassItemImage;
  engine::Ref<engine::SceneObject> go_PassActiveLimitTop;
  engine::Ref<engine::Text> txt_PassActiveLimit;
  engine::Ref<engine::SceneObject> go_PassLimitedNumTop;
  engine::Ref<engine::Text> txt_PassLimitedNum;
  engine::Ref<engine::SceneObject> go_PassItemLimit;
  engine::Ref<engine::Text> txt_PassItemLimit;
  engine::Ref<engine::Text> txt_PassItemPrice;
  engine::Ref<engine::Text> txt_BuyButtonText;
  engine::Ref<ButtonEx> btn_BuyButton;
  engine::Ref<engine::SceneObject> go_BuyButtonDisable;
  // Shown while the deadline or the effect period below is shown.
  engine::Ref<engine::SceneObject> go_DataTimeTop;
  engine::Ref<engine::SceneObject> go_PassItemDeadline;
  engine::Ref<engine::Text> txt_PassItemDeadline;
  engine::Ref<engine::SceneObject> go_PassItemEffectPeriod;
  engine::Ref<engine::Text> txt_PassItemEffectPeriod;
  engine::Ref<engine::SceneObject> go_PassItemInfoButton;
  engine::Ref<engine::SceneObject> go_MissionInfoButton;

  void ShowLineup(const PurchaseShopManager::Lineup& lineup);
  void UpdateLineupRemainTime();

  COMPONENT_CLASS(PurchaseShopNormalPassListItem, FilledListItem)

 private:
  void Setup(const PurchaseItemRow& pass);
  void ShowTimes(const PurchaseItemRow& pass);
};
