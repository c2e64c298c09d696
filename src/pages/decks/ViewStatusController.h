#pragma once

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/CardViews.h"

// Which value the small cards of a list show: a button goes from one to the next.
class ViewStatusController : public engine::Component {
 public:
  engine::Signal<void(ViewStatus)> changeViewStatusEvent;

  ViewStatus nowViewStatus() const { return nowViewStatus_; }
  void ChangeViewStatus(ViewStatus viewStatus) {
    nowViewStatus_ = viewStatus;
    changeViewStatusEvent.Emit(viewStatus);
  }
  void NextViewStatus() { ChangeViewStatus(ViewStatus((int32_t(nowViewStatus_) + 1) % int32_t(ViewStatus::MAX))); }

  COMPONENT(ViewStatusController, Component)

 private:
  ViewStatus nowViewStatus_{};
};
