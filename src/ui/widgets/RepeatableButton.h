#pragma once

#include "ui/widgets/ButtonEx.h"

// Sends an event again and again while it is held.
class RepeatableButton : public ButtonEx {
 public:
  std::string repeatEventName;
  int32_t repeatEventID = 0;
  float invokeTime = 0; // seconds before the first one
  float repeatRate = 0; // and between the others

  void SendRepeatEvent();

  void OnObjectDisabled() override;
  void OnAppPaused(bool) override { repeating_.Stop(); }
  void OnAppFocused(bool) override { repeating_.Stop(); }
  void OnPointerDown(engine::PointerEventData& pointer) override;

  COMPONENT(RepeatableButton, ButtonEx, repeatEventName, repeatEventID, invokeTime, repeatRate)

 protected:
  void Release(engine::PointerEventData* pointer) override;

 private:
  engine::Task<> Repeat();

  engine::TaskHandle repeating_;
};
