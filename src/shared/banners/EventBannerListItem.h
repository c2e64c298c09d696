#pragma once

#include "ui/lists/DynamicListItemBase.h"

// One event: its picture, how long it lasts, and the way to it.
class EventBannerListItem : public DynamicListItemBase {
 public:
  engine::Ref<ImageEx> img_EventLogo;
  engine::Ref<ImageEx> img_DisableEventLogo; // above it while the event can't be played
  engine::Ref<ButtonEx> btn_EventLogo;
  engine::Ref<engine::Text> txt_EventSchedule;

  void UpdateItem(int index, int x, int y) override;

  COMPONENT_CLASS(EventBannerListItem, DynamicListItemBase)

 private:
  void ShowEvent(int index);
};
