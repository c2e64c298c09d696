#pragma once

#include <optional>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

class Icon;
struct PurchaseLineup;
namespace proto {
struct PurchaseShopBonusInfo;
}

// What one of the next purchases of the pass gives besides.
class PurchaseShopPassBonus : public engine::Component {
 public:
  engine::Ref<Icon> icon;
  engine::Ref<engine::Text> label;
  engine::Ref<engine::SceneObject> alreadyGetIcon;
  engine::Ref<engine::SceneObject> nowGetIcon;
  engine::Ref<engine::Text> statusLabel;

  // It comes with that purchase; so many were made.
  void Show(const proto::PurchaseShopBonusInfo& bonus, int32_t purchase, int32_t purchasesCount);

  COMPONENT_CLASS(PurchaseShopPassBonus, Component)
};

// The pass of the town: how long it still lasts, and what it gives. New ones aren't sold any more.
class PurchaseShopQuorinCityPass : public engine::Component {
 public:
  std::vector<engine::Ref<PurchaseShopPassBonus>> bonusInfos;
  engine::Ref<ImageEx> img_BaseImage;
  engine::Ref<engine::SceneObject> go_EffectLimit;
  engine::Ref<engine::Text> txt_EffectLimit;
  engine::Ref<engine::Text> txt_GetPayPoint;
  engine::Ref<engine::Text> txt_Price;
  engine::Ref<ButtonEx> btn_BuyButton;
  engine::Ref<engine::SceneObject> go_DisableBuyButton;
  engine::Ref<engine::Text> txt_BuyButton;

  void SetupElementParam(); // the shop has one

  COMPONENT_CLASS(PurchaseShopQuorinCityPass, Component)

 private:
  void SetupBonusInfo(std::vector<proto::PurchaseShopBonusInfo> infos, int32_t purchasesCount);
};
