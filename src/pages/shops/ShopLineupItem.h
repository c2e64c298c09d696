#pragma once

#include <vector>

#include "engine/math/Color.h"
#include "ui/lists/DynamicListItemBase.h"

class Icon;

// A ware on the shop's shelf: its buttons send its place in the list.
class ShopLineupItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_Buy;
  engine::Ref<ButtonEx> btn_CartBtn;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Price;
  std::vector<engine::Color> priceLabelColor; // the second one when the player can't pay it
  engine::Ref<engine::Text> txt_HaveNum;
  engine::Ref<Icon> cmp_Item;
  engine::Ref<ImageEx> img_MoneyIcon;
  engine::Ref<engine::SceneObject> go_SelectOverray;            // it is in the cart
  std::vector<engine::Ref<engine::SceneObject>> go_CartBtnImgs; // in the cart, and not
  engine::Ref<engine::SceneObject> go_CartBtnDisable;
  engine::Ref<engine::SceneObject> go_BoughtOverlay;
  engine::Ref<engine::SceneObject> go_Limit; // the player can't use any more of it
  engine::Ref<engine::SceneObject> go_SoldOut;
  engine::Ref<engine::SceneObject> go_HaveBG;
  engine::Ref<engine::SceneObject> go_LimitBadge; // of stamps, in its place
  engine::Ref<engine::Text> txt_LimitText;
  engine::Ref<engine::SceneObject> go_Balloon; // how often it can still be bought
  engine::Ref<engine::Text> txt_Balloon;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(ShopLineupItem, DynamicListItemBase)
};
