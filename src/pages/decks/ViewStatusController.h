#pragma once

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/CardViews.h"
#include "ui/WidgetClasses.h"

// Which value the small cards of a list show: a button goes from one to the next.
class ViewStatusController : public engine::Component {
 public:
  // For whom a list that may go through them is.
  enum class LoopPattern : int32_t { ALL, CHAR, BATTLE_CHAR, ASSIST_CHAR, RUNE, MAX };

  engine::Signal<void(ViewStatus)> changeViewStatusEvent;
  LoopPattern loopPattern{};
  engine::Ref<engine::Text> txt_ViewStatus;

  ViewStatus nowViewStatus() const { return nowViewStatus_; }
  void ChangeViewStatus(ViewStatus viewStatus);
  void NextViewStatus() { ChangeViewStatus(ViewStatus((int32_t(nowViewStatus_) + 1) % int32_t(ViewStatus::MAX))); }

  COMPONENT_CLASS(ViewStatusController, Component)

 private:
  ViewStatus nowViewStatus_{};
};
