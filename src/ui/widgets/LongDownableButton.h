#pragma once

#include "ui/widgets/ButtonEx.h"

// Sends another event when it is held for half a second, and one with "End" behind its name when it is let go then.
class LongDownableButton : public ButtonEx {
 public:
  static inline float defaultLongDownTime = 0.5f;
  static inline engine::Ref<LongDownableButton> currentLongDownableButton; // whose callback runs

  std::string longDownEventName;
  int32_t longDownEventID = 0;
  float longDownTime = defaultLongDownTime;
  float longDownTimer = 0; // above 0 while it counts, -1 once it was a long press
  engine::Callback<void()> onLongDown;

  virtual void OnLongDown();
  void SendLongDownEvent();
  void SendLongDownEndEvent();

  void OnObjectDisabled() override;
  void OnPointerDown(engine::PointerEventData& pointer) override;
  void OnPointerClick(engine::PointerEventData& pointer) override;

  COMPONENT(LongDownableButton, ButtonEx, longDownEventName, longDownEventID)

 protected:
  void Release(engine::PointerEventData* pointer) override;

 private:
  void Unregister();
};
