#pragma once

#include "core/objects/EventSender.h"
#include "engine/ui/widgets/Button.h"

// A button whose clicks others may hear without being kept alive by it.
class ButtonBase : public engine::Button {
 public:
  ~ButtonBase() override { EventSender<>::Release(onClickWR_); }

  EventSender<>& onClickWR() {
    if (!onClickWR_) onClickWR_ = EventSender<>::Create();
    return *onClickWR_;
  }

  void OnPointerClick(engine::PointerEventData& pointer) override {
    Button::OnPointerClick(pointer);
    if (onClickWR_) onClickWR_->Invoke();
  }

  // Nobody sees which one was touched last: no key presses it again.
  void OnSubmit() override {}

  COMPONENT(ButtonBase, Button)

 private:
  EventSender<>* onClickWR_ = nullptr;
};
