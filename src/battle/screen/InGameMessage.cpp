#include "battle/screen/InGameMessage.h"

engine::Task<> InGameMessage::OnInitialize(PageEvent& ev) {
  onFinish_ = ev.GetObject(0).Get<Finished>(); // the base takes the other objects for titles, and clears them
  return CommonMessage::OnInitialize(ev);
}

engine::Task<> InGameMessage::OnFinalize(PageEvent& ev) {
  onFinish_(ev);
  return CommonMessage::OnFinalize(ev);
}
