#pragma once

#include <vector>

#include "ui/WidgetClasses.h"
#include "ui/lists/DynamicElementBase.h"

struct ShopRow;

// The tab of a shop, by its place in the manager's list. The first time that a shop is open its lock goes before the
// player's eyes.
class ShopTabListItem : public DynamicElementBase {
 public:
  engine::Ref<ButtonEx> btn_Button;
  std::vector<engine::Ref<engine::Text>> txt_Name; // one for each look
  engine::Ref<Switcher> swt_Switcher;              // on for the selected shop
  engine::Ref<ImageEx> img_Icon;                   // what is paid with there
  engine::Ref<ImageEx> img_EventBanner;            // of the event to which it belongs, in place of its name
  engine::Ref<engine::SceneObject> twn_TabDisable;
  engine::Ref<engine::SceneObject> go_Badge;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(ShopTabListItem, DynamicElementBase)

 private:
  void ShowBanner(const ShopRow& shop);
  void SetBannerShown(bool isShown);
  void ShowLock(const ShopRow& shop);
};
