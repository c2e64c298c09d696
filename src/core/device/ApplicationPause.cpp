/*
 * Merges pause and focus messages into one state and reports only its changes.
 */
#include "core/device/ApplicationPause.h"

ApplicationPause& ApplicationPause::AddComponentTo(engine::SceneObject& obj, const Changed& onChange) {
  auto& pause = obj.Add<ApplicationPause>();
  pause.onChange = onChange;
  return pause;
}

void ApplicationPause::OnPause(bool pause) {
  if (pause == isPause) return;
  // Set first, so that the callback already finds the new state.
  isPause = pause;
  onChange(pause);
}
