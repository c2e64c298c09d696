/*
 * Finds the motion of the belt when the page opens and asks after it each frame, to post one event
 * when it has ended.
 */
#include "shared/dialogs/CommonMessageBelt.h"

#include "engine/ui/graphics/Text.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

engine::Task<> CommonMessageBelt::OnInitialize(PageEvent& ev) {
  twn_Base_ = TweenGroup::Find(go_Base.Get(), "OffAnim");
  return CommonDialog::OnInitialize(ev);
}

void CommonMessageBelt::SetMessage(const std::string& message) {
  SetText(txt_Message, message);
}

void CommonMessageBelt::OnFrame() {
  if (!twn_Base_ || twn_Base_->isPlaying()) return;
  // Dropped first, so the event is posted once and later frames return above.
  twn_Base_ = nullptr;
  PostEvent("BLOCKER"); // what a tap beside a dialog sends
}
