#pragma once

#include <optional>

#include "engine/tasks/Task.h"
#include "records/data/Arena.h"
#include "ui/lists/FilledList.h"

// A quest of the flood in the event's list. One that has just been opened looks locked until the player has seen it.
class EventFloodCoopTopListItem : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_ConsumeTicketNum;
  engine::Ref<engine::Text> txt_PowerNum;
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::SceneObject> go_Overlay;
  engine::Ref<engine::SceneObject> go_LockIcon;
  engine::Ref<engine::Text> txt_LockText; // what opens it, one condition after the other
  engine::Ref<TweenGroup> twn_UnlockTween;
  engine::Ref<Switcher> swt_Badge; // new, won
  engine::Ref<engine::Text> txt_Lv;
  engine::Ref<ImageEx> img_label;
  engine::Ref<engine::Sprite> normalLabelSprite;
  engine::Ref<engine::Sprite> eventFloodCoopInfinityLabelSprite;
  engine::Color normalLvColor = engine::Color::White;
  engine::Color eventFloodCoopInfinityLvColor = engine::Color::White;
  engine::Ref<ImageEx> img_TicketIcon;

  int32_t GetCoopId() const { return coopId_; }
  void UpdateUI(const proto::CoopInfo& coop_info);
  engine::Task<> DoUnlockEffect();

  COMPONENT_CLASS(EventFloodCoopTopListItem, FilledListItem)

 private:
  void ShowLock(const proto::CoopInfo& coop_info);

  int32_t coopId_ = -1;
};
