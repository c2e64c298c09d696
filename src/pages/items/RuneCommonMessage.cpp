/*
 * Starts the named effect beside the dialog's own initialization and posts BLOCKER once it ends;
 * without a name neither happens.
 */
#include "pages/items/RuneCommonMessage.h"

#include "shared/dialogs/FrontEffect.h"

engine::Task<> RuneCommonMessage::OnInitialize(PageEvent& ev) {
  if (!effectName.empty()) StartTask(PlayEffect());
  return CommonDialog::OnInitialize(ev);
}

engine::Task<> RuneCommonMessage::PlayEffect() {
  co_await PlayFrontEffect(effectName, &Object());
  PostEvent("BLOCKER"); // as if somebody had touched beside it
}
