#pragma once

#include "ui/lists/DynamicListItemBase.h"

// A gacha among those that can be drawn. Behind the last one there are empty rows.
class GachaBannerListItem : public DynamicListItemBase {
 public:
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<ImageEx> img_Banner;
  engine::Ref<ButtonEx> btn_Banner;
  engine::Ref<engine::SceneObject> go_New;
  engine::Ref<engine::SceneObject> go_Badge; // today's treasure waits

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(GachaBannerListItem, DynamicListItemBase)
};
