#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Callback.h"
#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"
#include "records/data/Common.h"
#include "ui/WidgetClasses.h"

class EventBannerInfo;

// A button of the global menu, with what it tells of the place behind it. The menu sets it.
class GlobalMenuButton : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> go_Badge;
  engine::Ref<engine::SceneObject> go_NumBadge;
  engine::Ref<engine::Text> txt_NumBadge;
  engine::Ref<engine::SceneObject> go_UniqueBadge;
  engine::Ref<engine::SceneObject> go_LockIcon;
  engine::Ref<engine::SceneObject> go_Schedule;
  engine::Ref<engine::Text> txt_Schedule;
  engine::Ref<engine::SceneObject> go_Label;
  engine::Ref<engine::Text> txt_Label;
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<ImageEx> img_ButtonBase;
  engine::Ref<EventBannerInfo> cmp_EventBannerInfo;
  engine::Ref<TweenGroup> twn_UnlockTween;

  engine::Color defaluteButtonColor{1, 1, 1, 0};
  engine::Color lockButtonColor{0.5f, 0.5f, 0.5f, 1};

  void HideMarks();
  // A locked one may still be touched, to tell why.
  void SetLock(bool isLock, bool isInit = false, bool is_enabled = false);
  void SetButtonEnable(bool enable);
  void SetButtonBaseColor(const engine::Color& color);
  void SetVisible(bool isVisible);
  void SetNum(int32_t value); // none for 0
  void SetSchedule(const cache::ScheduleSimple& schedule);
  void SetLabel(const std::string& text); // none when it is empty
  void SetUpEventBannerList(int32_t list_count);
  void SetEventBannerVisible(bool isVisible);
  void DoUnlockEffect(const engine::Callback<void()>& cb);

  COMPONENT_CLASS(GlobalMenuButton, Component)

 private:
  bool isLock_ = false;
};
