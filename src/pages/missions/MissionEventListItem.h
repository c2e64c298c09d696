#pragma once

#include <string>
#include <vector>

#include "ui/lists/DynamicListItemBase.h"

// What there are missions for: the usual ones, a pass, or an event with its banner.
class MissionEventListItem : public DynamicListItemBase {
 public:
  engine::Ref<ButtonEx> btn_Select;
  engine::Ref<engine::SceneObject> go_Badge;
  engine::Ref<engine::Text> txt_BadgeNum;
  std::vector<engine::Ref<engine::Text>> txt_ContentName;
  engine::Ref<SplitAlphaImage> img_EventBanner;
  engine::Ref<Switcher> cmp_Icons;      // the usual ones, an event, a competition
  engine::Ref<Switcher> cmp_BackImages; // the chosen one looks different

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(MissionEventListItem, DynamicListItemBase)

 private:
  void ShowName(const std::string& name, int32_t count);
  void ShowEvent(int32_t event);
  void ShowCount(int32_t count);
};
